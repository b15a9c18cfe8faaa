namespace QVX.UI;

/// <summary>The race in which a new player learns to drive.</summary>
internal static class FirstLesson
{
    /// <summary>Starts the lesson for new players. A player who owns a car is past it; one who has signed out on this device has an account.</summary>
    /// <returns>False if the player goes straight to the game.</returns>
    public static bool TryBegin()
    {
        var isNew = !PublisherAccounts.HasSignedOut && Services.User.Cars is [];
        return (isNew || Services.Tutorial.AlwaysStart) && Services.Tutorial.TryRunTutorialRace();
    }
}
