using Vantra;

namespace QVX.UI;

/// <summary>Accounts at the publisher. A game with its own local back end offers none.</summary>
internal static class PublisherAccounts
{
    private const string LeftBefore = "AccountWasLeft";

    public static bool AreOffered => Services.SignInPage is not null;
    public static bool IsSignedIn => Services.User.GameContext?.OrvaneAccount is { IsVerified: true };

    /// <summary>Whether the title page still has to ask if the player has an account.</summary>
    public static bool IsChoicePending => AreOffered && !IsSignedIn && !Services.Settings.AccountIsSelected;

    /// <summary>Whether a player has signed out on this device, and may want to sign in again.</summary>
    public static bool HasSignedOut => AppData.Preferences.Has(LeftBefore);

    /// <summary>Signs out, which leads to the title page.</summary>
    public static Task SignOut()
    {
        AppData.Preferences.Set(LeftBefore, 1);
        return Services.Server.AuthUser.LogoutOrvaneAccount();
    }
}
