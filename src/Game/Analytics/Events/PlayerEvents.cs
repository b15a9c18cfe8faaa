/*
 * Reports logins, changes of the player's items and progress in the campaign.
 * AnalyticsBalanceChange merges two sources, item changes and car purchases, into one event name,
 * and also completes the tutorial step for the first car. AnalyticsCampaignProgress sends its
 * event on each change, then checks whether the race was the last of its class, which is reported
 * as an advertising event as well.
 */
using Lanternfold.EventTracker;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Game.Items;
using QVX.SerializationData.Items;
using QVX.UI;

namespace QVX;

public sealed class AnalyticsLoggedIn : AnalyticEvent
{
    /// <summary>
    /// Only an account known to be verified counts as a full login; a missing game context is
    /// reported as a guest.
    /// </summary>
    public AnalyticsLoggedIn() => On(
        static handler => LoginScreenPresenter.OnLoggedIn += handler, static handler => LoginScreenPresenter.OnLoggedIn -= handler,
        () => Track(Services.User.GameContext?.OrvaneAccount.IsVerified == true ? EventName : EventNameGuest));

    public override string EventName => "orvane_login";
    public static string EventNameGuest => "guest_login";
}

/// <summary>What the player receives and spends, including cars.</summary>
public sealed class AnalyticsBalanceChange : AnalyticEvent
{
    /// <summary>
    /// Stands for both the type and the source of a car purchase, since OnCarBought supplies no
    /// ItemSource.
    /// </summary>
    private const string CarDealer = "CarDealer";

    public AnalyticsBalanceChange()
    {
        var user = Services.User;
        On<ItemAmount, ItemSource>(handler => user.ItemChanged += handler, handler => user.ItemChanged -= handler, OnItemChanged);
        On<string, string, bool>(handler => user.OnCarBought += handler, handler => user.OnCarBought -= handler, OnCarBought);
    }

    public override string EventName => "balance_change";

    /// <summary>
    /// The amount keeps its sign: spending 50 gives an amount of -50 with income false. Zero is not
    /// income either.
    /// </summary>
    private void OnItemChanged(ItemAmount change, ItemSource source) => Track(EventName, new EventAttributes
    {
        { "income", change.Amount > 0 },
        { "resource_id", change.Item?.Name },
        { "amount", change.Amount },
        { "balance_change_type", source.SenderObject },
        { "source_id", source.SourceType },
    });

    /// <summary>
    /// The car's asset name is the resource and its id the product, with an amount of 1. The first
    /// car completes its tutorial step before the purchase itself is sent.
    /// </summary>
    private void OnCarBought(string carId, string assetName, bool isFirst)
    {
        if (isFirst) AnalyticsTutorial.CompleteStep(AnalyticsTutorial.FirstCar);
        Track(EventName, new EventAttributes
        {
            { "income", true },
            { "resource_id", assetName },
            { "amount", 1 },
            { "balance_change_type", CarDealer },
            { "source_id", CarDealer },
            { "product_id", carId },
        });
    }
}

/// <summary>A campaign race was won for the first time.</summary>
public sealed class AnalyticsCampaignProgress : AnalyticEvent
{
    public AnalyticsCampaignProgress() => On(
        static handler => FinishCampaignRaceCommand.ProgressChanged += handler, static handler => FinishCampaignRaceCommand.ProgressChanged -= handler, OnProgressChanged);

    public override string EventName => "campaign_progress_change";

    private void OnProgressChanged()
    {
        Track(EventName);
        if (Services.User.GameContext is not { } player) return;
        // The player's state must already contain the new race when ProgressChanged is raised, as
        // the check below relies on it.
        var passed = player.PlayerState.CampaignProgress.LatestPassedRace;
        var classRaces = player.GameBalance.CampaignRaces.Where(race => race.CampaignChapter.CampaignClass.Order == passed.ClassOrder);
        // Compares by chapter first, then by race. If the class ends with chapter 3, race 4, then
        // (3, 4) goes on, while (3, 3) and (2, 6) stop here. Max throws if the balance has no
        // races for the class; Run logs that, and the progress event has already been sent.
        if (classRaces.Max(race => (race.CampaignChapter.Order, race.Order)) != (passed.ChapterOrder, passed.RaceOrder)) return;

        // Class orders 1 to 5 stand for D, C, B, A and S; others send no advertising event.
        var name = passed.ClassOrder switch
        {
            1 => SingularEvents.LevelDComplete,
            2 => SingularEvents.LevelCComplete,
            3 => SingularEvents.LevelBComplete,
            4 => SingularEvents.LevelAComplete,
            5 => SingularEvents.LevelSComplete,
            _ => null,
        };
        if (name is not null) Services.Analytics.TrackSingular(name);
    }
}
