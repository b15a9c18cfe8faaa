using Newtonsoft.Json;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;

namespace QVX.Cloud.Shared.Game.Commands;

/// <summary>Selects a campaign race. The player must have reached it and must have selected a car of its class.</summary>
[ClientCommand]
public sealed class StartCampaignRaceCommand(CampaignRace raceToPlay) : Command
{
    [JsonProperty] public CampaignRace RaceToPlay { get; set; } = raceToPlay;

    protected override bool Check()
    {
        var balance = Context.GameBalance;
        return Context.CurrentCar?.State.Balance.CarClass.Order == RaceToPlay.ClassOrder
            && Array.Exists(balance.CampaignRaces, race => new CampaignRace(race) == RaceToPlay)
            && balance.GetLatestUnlockedCampaignRace(Context.PlayerState.CampaignProgress) is { } latest
            && RaceToPlay <= new CampaignRace(latest);
    }

    protected override void Execute() => Context.PlayerState.CampaignProgress.CurrentRace = RaceToPlay;
}

/// <summary>
/// Grants an unlock that the player has earned but not received, for example because it was added in a later version of the game.
/// </summary>
[ClientCommand]
public sealed class GrantUnlockCommand(string? unlockName) : Command
{
    [JsonProperty] public string? UnlockName { get; set; } = unlockName;

    protected override bool Check() =>
        !string.IsNullOrWhiteSpace(UnlockName) && !Context.GrantedUnlocks.Contains(UnlockName) && Context.GameBalance.HasUnlockFromCampaignRace(Context.PlayerState.CampaignProgress, UnlockName);

    protected override void Execute() => Context.GrantedUnlocks.Add(UnlockName!);
}

/// <summary>Sets the player's progress in the campaign, with the unlocks that belong to it.</summary>
public sealed class SetCampaignProgressCommand(string? sender) : AdminCommand(sender)
{
    [JsonProperty] public CampaignRace RaceToSet { get; set; }

    protected override void Execute()
    {
        Context.PlayerState.CampaignProgress.LatestPassedRace = RaceToSet;

        var granting = Context.GameBalance.CampaignRaces.Where(race => !string.IsNullOrWhiteSpace(race.GrantedUnlock))
            .ToLookup(race => new CampaignRace(race) <= RaceToSet, race => race.GrantedUnlock!);
        Context.PlayerState.GrantedUnlocks = [.. Context.GrantedUnlocks.Distinct(), .. granting[true]];
        foreach (var revoked in granting[false]) Context.GrantedUnlocks.Remove(revoked);
    }
}
