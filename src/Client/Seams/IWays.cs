using QVX.Race;
using QVX.SerializationData.Balance.Impl.Items;

namespace QVX;

/// <summary>
/// Ways to screens, for whoever cannot name them. Those that clean are shortcuts from wherever the game is (a race, its result, a chain
/// of popups) to one screen, with the ordinary way back below it.
/// </summary>
public interface IWays
{
    Task ToMain();
    Task ToSettings();
    Task ToShop();

    /// <summary>Where the player gets more of an item.</summary>
    Task ToMore(Item? item);
    Task ToMissions();

    /// <summary>All that is being worked on.</summary>
    Task ToTimers();

    /// <summary>Where a car is repaired.</summary>
    Task ToService(string carObjectId);

    /// <param name="wrongConnection">Tells the player that the line was lost.</param>
    Task ReturnFromRace(bool wrongConnection);
    Task CleanAndGoToPvP();

    /// <summary>To the duels for stakes.</summary>
    Task CleanAndGoToStakes();
    Task CleanAndGoToDivisions();
    Task CleanAndGoToLogin(bool switchAccount);

    /// <summary>From the first lesson to the title page; whoever began it there goes on into the game.</summary>
    Task CleanAndLeaveLesson();

    /// <summary>Home; whoever has no car yet comes to the dealer.</summary>
    Task CleanAndGoToGarage();
    Task CleanAndGoToMain();
    void CleanAndGoToUpgrades();

    /// <param name="lost">One step back leads to this race again.</param>
    void CleanAndGoToUpgrades(RaceSettings lost);
    void CleanAndGoToRepair();

    /// <summary>What is tried out on the car still waits there.</summary>
    Task CleanAndGoToTuning();
    Task CleanAndGoToCampaign(bool isWinner);
    void GoToManageWorkshops();
    void TryStartRace();

    /// <summary>Covers the game and throws all other screens away.</summary>
    Task CleanAsync();
}

public static partial class Services
{
    public static IWays Ways => Get<IWays>();
}
