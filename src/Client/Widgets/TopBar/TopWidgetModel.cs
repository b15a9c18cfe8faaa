namespace QVX.UI;

public sealed class TopWidgetModel
{
    public bool BackButtonIsVisible { get; set; } = true;
    public bool SignInSectionVisible { get; set; }

    /// <summary>Whether to show the avatar and the home button.</summary>
    public bool UserSectionVisible { get; set; }

    public bool HasShop { get; set; }

    public string Title { get; set; } = "";
    public string UserName { get; set; } = "";
    public string UserId { get; set; } = "";

    /// <summary>Whether there is a publisher to sign in with.</summary>
    public bool HasPublisher { get; set; }

    /// <summary>The player's account id at the publisher.</summary>
    public string OrvaneId { get; set; } = "";

    public bool IsOrvaneAccountVerified { get; set; }
}
