/*
 * Creates the listeners for the game's events, which subscribe as they are constructed, so
 * services that they read there, such as Services.Club, must be ready first.
 */
namespace QVX;

internal static class AnalyticEvents
{
    /// <summary>
    /// Builds new listeners on each call; a second call while the first list is still subscribed
    /// would report the same events twice.
    /// </summary>
    public static IReadOnlyList<IAnalyticEvent> ListenToAll() =>
    [
        new AnalyticsLoggedIn(),
        new AnalyticsBalanceChange(),
        new AnalyticsCarUpgrade(),
        new AnalyticsCarCustomize(),
        new AnalyticsRaceStart(),
        new AnalyticsRaceEnd(),
        new AnalyticsMatchingStarted(),
        new AnalyticsMatchingFinished(),
        new AnalyticsDurabilityRepair(),
        new AnalyticsCampaignProgress(),
        new AnalyticsTuningUpdated(),
        new AnalyticsClub(),
        new AnalyticsNftWorkshopInstalled(),
        new AnalyticsNftWorkshopUninstalled(),
        new AnalyticsLootBoxPurchase(),
        new AnalyticsLootBoxInfoOpen(),
        new AnalyticsDailyMissionsOpened(),
        new AnalyticsQuestCompleted(),
        new AnalyticsQuestRewardClaimed(),
        new AnalyticsTutorialSteps(),
    ];
}
