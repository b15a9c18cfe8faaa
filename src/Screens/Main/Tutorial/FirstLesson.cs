namespace QVX.UI;

/// <summary>The race that a new player learns in.</summary>
internal static class FirstLesson
{
    /// <summary>Who comes back to his account needs no lesson for its guest, and whoever has a car is past it.</summary>
    /// <returns>False for whoever goes on to the game.</returns>
    public static bool TryBegin()
    {
        var isNew = !PublisherAccounts.WereLeft && Services.User.Cars is [];
        return (isNew || Services.Tutorial.AlwaysStart) && Services.Tutorial.TryRunTutorialRace();
    }
}
