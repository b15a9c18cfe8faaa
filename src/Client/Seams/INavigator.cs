using QVX.Race;
using QVX.SerializationData.Balance.Impl.Items;

namespace QVX;

/// <summary>
/// Navigation for code that cannot reference the screens. The methods named <c>Clean…</c> jump to a screen from anywhere (a race, its
/// result, a chain of popups): they close all other screens and put the usual back stack below the new one.
/// </summary>
public interface INavigator
{
    Task ToMain();
    Task ToSettings();
    Task ToShop();

    /// <summary>Opens the screen where the player can get more of an item.</summary>
    Task ToItemSource(Item? item);
    Task ToMissions();

    /// <summary>Opens the list of all work in progress.</summary>
    Task ToTimers();

    /// <summary>Opens the screen where the car is repaired.</summary>
    Task ToService(string carObjectId);

    /// <param name="wrongConnection">Whether to tell the player that the connection was lost.</param>
    Task ReturnFromRace(bool wrongConnection);
    Task CleanAndGoToPvP();

    /// <summary>Opens the duels for stakes.</summary>
    Task CleanAndGoToStakes();
    Task CleanAndGoToDivisions();
    Task CleanAndGoToLogin(bool switchAccount);

    /// <summary>Leaves the first lesson for the title page. A player who started the lesson there continues into the game.</summary>
    Task CleanAndLeaveLesson();

    /// <summary>Opens the garage, or the dealer for a player who has no car yet.</summary>
    Task CleanAndGoToGarage();
    Task CleanAndGoToMain();
    void CleanAndGoToUpgrades();

    /// <param name="lost">The race that was lost. Going back once leads to it again.</param>
    void CleanAndGoToUpgrades(RaceSettings lost);
    void CleanAndGoToRepair();

    /// <summary>Opens the tuning screen. Values that are being tried out on the car are still there.</summary>
    Task CleanAndGoToTuning();
    Task CleanAndGoToCampaign(bool isWinner);
    void GoToManageWorkshops();
    void TryStartRace();

    /// <summary>Covers the game and closes all other screens.</summary>
    Task CleanAsync();
}

public static partial class Services
{
    public static INavigator Navigator => Get<INavigator>();
}
