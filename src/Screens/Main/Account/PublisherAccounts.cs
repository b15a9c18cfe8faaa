namespace QVX.UI;

/// <summary>Accounts at the publisher, which a game that plays on its own machine does without.</summary>
internal static class PublisherAccounts
{
    public static bool AreOffered => Services.SignInPage is not null;
    public static bool IsSignedIn => Services.User.GameContext?.OrvaneAccount is { IsVerified: true };
}
