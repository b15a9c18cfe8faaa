using QVX.Race;

namespace QVX;

/// <summary>
/// Shortcuts from wherever the game is (a race, its result, a chain of popups) to one screen, with the ordinary way back below
/// it. Whoever knows all screens walks them.
/// </summary>
public static class GarageDeepLink
{
    private static IGarageDeepLink Ways => Services.DeepWays;

    /// <param name="wrongConnection">Tells the player that the line was lost.</param>
    public static Task ReturnFromRace(bool wrongConnection) => Ways.ReturnFromRace(wrongConnection);
    public static Task CleanAndGoToPvP() => Ways.CleanAndGoToPvP();

    /// <summary>To the duels for stakes.</summary>
    public static Task CleanAndGoToStakes() => Ways.CleanAndGoToStakes();
    public static Task CleanAndGoToDivisions() => Ways.CleanAndGoToDivisions();
    public static Task CleanAndGoToLogin(bool switchAccount) => Ways.CleanAndGoToLogin(switchAccount);

    /// <summary>From the first lesson to the title page; whoever began it there goes on into the game.</summary>
    public static Task CleanAndLeaveLesson() => Ways.CleanAndLeaveLesson();

    /// <summary>Home; whoever has no car yet comes to the dealer.</summary>
    public static Task CleanAndGoToGarage() => Ways.CleanAndGoToGarage();
    public static Task CleanAndGoToMain() => Ways.CleanAndGoToMain();
    public static void CleanAndGoToUpgrades() => Ways.CleanAndGoToUpgrades();

    /// <param name="lost">One step back leads to this race again.</param>
    public static void CleanAndGoToUpgrades(RaceSettings lost) => Ways.CleanAndGoToUpgrades(lost);
    public static void CleanAndGoToRepair() => Ways.CleanAndGoToRepair();
    public static Task CleanAndGoToTuning() => Ways.CleanAndGoToTuning();
    public static Task CleanAndGoToCampaign(bool isWinner) => Ways.CleanAndGoToCampaign(isWinner);
    public static void GoToManageWorkshops() => Ways.GoToManageWorkshops();
    public static void TryStartRace() => Ways.TryStartRace();

    /// <summary>Covers the game and throws all other screens away.</summary>
    public static Task CleanAsync() => Ways.CleanAsync();
}

/// <inheritdoc cref="GarageDeepLink"/>
public interface IGarageDeepLink
{
    Task ReturnFromRace(bool wrongConnection);
    Task CleanAndGoToPvP();
    Task CleanAndGoToStakes();
    Task CleanAndGoToDivisions();
    Task CleanAndGoToLogin(bool switchAccount);
    Task CleanAndLeaveLesson();
    Task CleanAndGoToGarage();
    Task CleanAndGoToMain();
    void CleanAndGoToUpgrades();
    void CleanAndGoToUpgrades(RaceSettings lost);
    void CleanAndGoToRepair();

    /// <summary>What is tried out on the car still waits there.</summary>
    Task CleanAndGoToTuning();
    Task CleanAndGoToCampaign(bool isWinner);
    void GoToManageWorkshops();
    void TryStartRace();
    Task CleanAsync();
}

public static partial class Services
{
    internal static IGarageDeepLink DeepWays => Get<IGarageDeepLink>();
}
