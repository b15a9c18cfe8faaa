using Vantra;

namespace QVX.UI;

/// <summary>Accounts at the publisher, which a game that plays on its own machine does without.</summary>
internal static class PublisherAccounts
{
    private const string LeftBefore = "AccountWasLeft";

    public static bool AreOffered => Services.SignInPage is not null;
    public static bool IsSignedIn => Services.User.GameContext?.OrvaneAccount is { IsVerified: true };

    /// <summary>Nobody here has said yet whether he has one: the title page asks.</summary>
    public static bool AreAskedFor => AreOffered && !IsSignedIn && !Services.Settings.AccountIsSelected;

    /// <summary>Somebody has left his account on this device, and may come back to it.</summary>
    public static bool WereLeft => AppData.Preferences.Has(LeftBefore);

    /// <summary>Ends on the title page.</summary>
    public static Task Leave()
    {
        AppData.Preferences.Set(LeftBefore, 1);
        return Services.Server.AuthUser.LogoutOrvaneAccount();
    }
}
