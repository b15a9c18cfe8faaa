using Newtonsoft.Json;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Items;
using QVX.SerializationData.Balance.Impl.Rewards;
using QVX.SerializationData.Items;
using SerializationData.Balance.Impl.Campaign;

namespace QVX.Cloud.Shared.Game.Commands;

/// <summary>Finishes the selected campaign race. A victory is rewarded, and the first one advances the player's progress.</summary>
[ClientCommand] // accepted once for each campaign race that was settled, and only with its outcome
public sealed class FinishCampaignRaceCommand(bool win) : Command
{
    private CampaignRaceBalance? _race;

    /// <summary>Raised when a race has been won for the first time.</summary>
    public static event Action? ProgressChanged;

    [JsonProperty] public bool Win { get; set; } = win;

    // The granted items, available once the command has been executed.
    public ItemArray RaceGrantedRewards { get; } = [];
    public ItemArray ChapterGrantedRewards { get; } = [];
    public ItemArray ClassGrantedRewards { get; } = [];

    protected override bool Check()
    {
        _race = Context.GameBalance.GetCurrentCampaignRace(Context.PlayerState.CampaignProgress);
        return !Win || _race is not null;
    }

    protected override void Execute()
    {
        if (!Win || _race is null) return;

        var progress = Context.PlayerState.CampaignProgress;
        if (progress.IsReplaying)
        {
            Grant(_race.RecurringReward, RaceGrantedRewards);
            return;
        }

        Grant(_race.FirstTimeReward, RaceGrantedRewards);
        if (!string.IsNullOrWhiteSpace(_race.GrantedUnlock)) Context.GrantedUnlocks.Add(_race.GrantedUnlock);
        progress.LatestPassedRace = progress.CurrentRace;
        GrantCompletionRewards(_race.CampaignChapter);
        if (!Context.SuppressEvents) ProgressChanged.TryInvoke();
    }

    private void GrantCompletionRewards(CampaignChapterBalance chapter)
    {
        var place = new CampaignRace(_race!);
        var later = Context.GameBalance.CampaignRaces.Select(race => new CampaignRace(race))
            .Where(race => race.ClassOrder == place.ClassOrder && race > place).ToArray();
        if (later.Any(race => race.ChapterOrder == place.ChapterOrder)) return;

        if (later is []) Grant(chapter.CampaignClass.CompletionReward, ClassGrantedRewards);
        Grant(chapter.CompletionReward, ChapterGrantedRewards);
    }

    private void Grant(RewardBalance? reward, ItemArray granted)
    {
        var items = Context.RewardGenerator.Generate(reward);
        granted.Merge(items);
        Context.Inventory.AddItems(items, ItemSourceType.RaceReward, nameof(FinishCampaignRaceCommand));
    }
}
