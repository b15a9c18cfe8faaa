using Plugins.Vyro.Common.Models;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Game.Helpers;
using QVX.Cloud.Shared.Workshop;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Rewards;
using QVX.SerializationData.Items;
using QVX.SerializationData.Leaderboard;
using QVX.Tests.Session;
using SerializationData.Balance.Impl.Campaign;
using SharedClient;
using Vantra;

namespace QVX.Simulation;

/// <summary>Races that run on the player's device.</summary>
internal static class Races
{
    public static readonly ActionType[] Actions = [new("enters a race", 3, RunExclusively(Start)), new("drives", 4, RunExclusively(Drive)), new("cancels the race", 1, RunExclusively(Cancel)), new("reads a leaderboard", 1, ReadLeaderboard)];

    /// <summary>How much later a result, or the news of a season's end, may arrive at most.</summary>
    private static readonly TimeSpan LongestStall = TimeSpan.FromMinutes(2);

    private static readonly RaceMode[] Modes = [RaceMode.Campaign, RaceMode.Campaign, RaceMode.Trial, RaceMode.Divisions, RaceMode.Divisions, RaceMode.Tuning];

    /// <summary>The race that the player is in.</summary>
    private sealed class CurrentRace
    {
        /// <summary>Null without a race; empty for a test drive, which the back end does not know of.</summary>
        public string? Id { get; set; }
        public RaceMode Mode { get; set; }
        public CarStateObject Car { get; set; } = null!;

        /// <summary>The car's upgrades and tuning when the race was entered. The player may change them before the race is over.</summary>
        public RaceCarUpgradeParams Upgrades { get; set; }

        /// <summary>Null in other modes than the campaign.</summary>
        public CampaignRaceBalance? Campaign { get; set; }
        public bool HasBegun { get; set; }

        /// <summary>Whether the back end has confirmed the start.</summary>
        public bool IsBegunOnServer { get; set; }
        public bool IsBusy { get; set; }
    }

    /// <summary>Ignores what is pressed again while the first press is still being processed.</summary>
    private static Func<PlayerAction, Task<bool?>> RunExclusively(Func<PlayerAction, CurrentRace, Task<bool?>> run) => async action =>
    {
        var race = action.Player.GetSessionState<CurrentRace>();
        if (race.IsBusy) return false;
        race.IsBusy = true;
        try { return await run(action, race); }
        finally { race.IsBusy = false; }
    };

    public static bool IsOn(Player player) => player.GetSessionState<CurrentRace>() is { Id: not null } or { IsBusy: true };

    /// <summary>Whether a race is being entered, driven or cancelled at this moment. The game shows nothing else then.</summary>
    public static bool IsBusy(Player player) => player.GetSessionState<CurrentRace>().IsBusy;

    public static ItemAmount GetPrice(RaceMode mode) =>
        TestContent.Balance.Get<GameBalance>().GetRaceByMode(mode) is { TicketConfig.TicketItem: { } ticket, TicketCost: > 0 and var cost } ? new(ticket, cost) : ItemAmount.None;

    /// <summary>Returns what entering a race changes. While the ticket is held for it, another one may regenerate, even if the player never hears of the race.</summary>
    public static Transaction[] Enter(RaceMode mode) => GetPrice(mode) is { Amount: > 0 } ticket
        ? [new("entering a race", new(ticket.ItemName, -ticket.Amount, -ticket.Amount), new(ticket.ItemName, ticket.Amount, ticket.Amount))]
        : [];

    private static async Task<bool?> Start(PlayerAction action, CurrentRace race)
    {
        var user = Services.User;
        if (race.Id is not null || user.Game.CurrentCar is not { } car || car.FindJobSlot(user.Game.ServerTimeProvider.GetTime()) is not null) return false;
        var mode = Services.Balance.GetRaceByMode(action.Pick(Modes));
        race.Campaign = null;
        if (mode.Mode == RaceMode.Campaign)
        {
            var races = Services.Balance.CampaignRaces.Where(race => race.CampaignChapter.CampaignClass.Order == user.CurrentCarBalance!.CarClass.Order).ToArray();
            race.Campaign = action.Pick(races);
            await user.Execute(new StartCampaignRaceCommand(new(race.Campaign)));
        }
        (race.Mode, race.Car, race.HasBegun, race.IsBegunOnServer) = (mode.Mode, car, false, false);
        race.Upgrades = RaceCarUpgradeParams.Create(race.Car.State, useNitro: false);
        action.Transactions.AddRange(Enter(mode.Mode));
        var start = mode.Mode == RaceMode.Tuning ? new(true, "", default) : await Services.Server.StartRace(mode.Name, mode.Mode);
        race.Id = start.RaceId;
        if (!start.Success) return false;
        if (action.Random.Next(3) > 0) await Begin(action, race);
        return true;
    }

    /// <summary>Starts the race, which spends the ticket.</summary>
    private static async Task Begin(PlayerAction action, CurrentRace race)
    {
        race.HasBegun = true;
        if (GetPrice(race.Mode) is { Amount: > 0 } ticket) action.Transactions.Add(new("a ticket", new(ticket.ItemName, -ticket.Amount, -ticket.Amount), new(Ledger.NameCount(MissionTriggerType.SpendTicket), 1, 1)));
        if (race.Id is not "")
        {
            await Services.Server.BeginRace(race.Id!);
            Services.RaceEvents.RaiseRaceBegun(race.Id!, new() { RaceBalance = Services.Balance.GetRaceByMode(race.Mode) });
        }
        race.IsBegunOnServer = true;
    }

    /// <summary>Enters a race first if the player is in none.</summary>
    private static async Task<bool?> Drive(PlayerAction action, CurrentRace race)
    {
        if (race.Id is null && await Start(action, race) != true || race.Id is not { } id) return false;
        if (!race.HasBegun) await Begin(action, race);
        else if (!race.IsBegunOnServer && GetPrice(race.Mode) is { Amount: > 0 } ticket) action.Transactions.Add(new("a ticket, if it was not taken before", new(ticket.ItemName, -ticket.Amount, 0), new(Ledger.NameCount(MissionTriggerType.SpendTicket), 0, 1)));
        race.Id = null;
        var (isWon, time) = (action.Random.Next(3) > 0, 14.2f);
        if (id.Length > 0)
        {
            // What the player has when the race begins decides. Later, the prize may be paid on another device, or another profile be signed in.
            var (victory, defeat) = (GetPrizes(isWon: true), GetPrizes(isWon: false));
            if (Services.Server.Link.ChecksRaces)
            {
                // The back end pays for a victory that it has validated, even if the player is cut off before reporting it.
                action.Transactions.AddRange(victory);
                (isWon, time) = await Simulate(action, race);
                action.Transactions.RemoveAll(victory.Contains);
            }
            action.Transactions.AddRange(isWon ? victory : defeat);
            for (var count = action.Random.Next(6) == 0 ? 2 : 1; count > 0; count--) await Services.Server.FinishRace(id, time, CarRaceStats.Empty, isWon);
            if (race.Mode == RaceMode.Campaign) await Services.User.Execute(new FinishCampaignRaceCommand(isWon));
        }
        Services.RaceEvents.RaiseRaceEnd(new() { RaceId = id, Settings = new() { RaceBalance = Services.Balance.GetRaceByMode(race.Mode) }, PlayerTime = time, IsWin = isWon });
        return true;

        Transaction[] GetPrizes(bool isWon) =>
            [GetPrize(Services.User.Game, race.Mode, race.Car.State.Balance.CarClass, isWon), .. isWon ? (Transaction[])[Transaction.Count(MissionTriggerType.WinRace)] : []];
    }

    /// <summary>Drives the player's car in a simulation, because the back end only accepts results that it can verify.</summary>
    private static async Task<(bool IsWon, float Time)> Simulate(PlayerAction action, CurrentRace race)
    {
        var (simulation, track) = (new OneCarRaceSimulation(), race.Campaign?.RaceTrack);
        var car = RaceCarFactory.CreateCar(TestContent.Cars[race.Car.State.Balance.AssetName], track?.IsWet ?? false, race.Upgrades);
        var driven = simulation.RunRace(car, track?.Distance ?? Distance.Distance14, race.Campaign?.HasBurnout ?? false, track?.IsWet ?? false);
        if (action.Random.Next(2) == 0) await Garage.Tune(action, race.Car.State); // while the result waits for a slow connection
        var answer = await Services.Server.MethodExecutor.ValidateRace(Services.User.Id!, race.Mode, new() { PlayerRaceDetails = simulation.Logic!.GetRaceStats(car).ToCarRaceDetails() });
        if (track is not null && answer.PlayerTime > 0 && answer.PlayerTime != driven) action.WrongTime = $"{action.Player} has driven {driven} s, and is told {answer.PlayerTime} s";
        await Wait.RealSeconds(answer.PlayerTime);
        return (answer.Success, answer.PlayerTime);
    }

    public static Transaction GetPrize(GameContext game, RaceMode mode, CarClassBalance carClass, bool isWon)
    {
        var balance = game.GameBalance;
        var rewards = new RewardGenerator(game.Rand.Clone());
        var (seasons, now) = (TestContent.City.Seasons, game.ServerTimeProvider.GetTime());
        var isSeasonEnding = seasons.GetNumber(now - LongestStall) != seasons.GetNumber(now + LongestStall);
        return mode switch
        {
            RaceMode.Divisions when isSeasonEnding => new("a place in the old or the new season", GetPlaces(carClass, isWon)),
            RaceMode.Divisions => GetPoints(new DivisionsHelper(game, rewards).GetReward(isWon, carClass)),
            RaceMode.Campaign when isWon => Transaction.Gift("a victory", rewards.Generate(balance.GetCurrentCampaignRace(game.PlayerState.CampaignProgress)!.RecurringReward)),
            _ => Transaction.Gift("a victory", isWon ? rewards.Generate(balance.GetRaceByMode(mode).BaseReward) : []),
        };

        // A defeat costs at most the points that the player has.
        Transaction GetPoints(ItemArray reward) => new("a place", [.. from item in reward let amount = Math.Max(item.Amount, -game.Inventory.GetAmount(item.Item!)) select new Entry(item.ItemName, amount, amount)]);
    }

    /// <summary>Returns what a race in the divisions may bring at any level: a new season lowers the player's own, and pays again for the levels that are reached.</summary>
    public static Entry[] GetPlaces(CarClassBalance carClass, bool isWon) => Entry.Blur([[], .. TestContent.Balance.Get<GameBalance>().Subdivisions
        .Select(band => ((RewardBalance?[])[band.GetRaceReward(carClass, isWon), isWon ? band.GetSubdivisionCompleteReward(carClass) : null])
            .SelectMany(static reward => reward is null ? [] : Transaction.Gift("", reward.GetRewardDescription().GuaranteedRewards.Items).Entries).ToArray())]);

    private static async Task<bool?> Cancel(PlayerAction action, CurrentRace race)
    {
        if (race.Id is not { } id) return false;
        race.Id = null;
        if (id.Length > 0) await Services.Server.CallOffRace(id);
        return true;
    }

    private static async Task<bool?> ReadLeaderboard(PlayerAction action)
    {
        var (id, board) = (Services.User.Id!, action.Pick(LeaderboardNames.LeaderboardsConfig).Name);
        await Services.Server.GetLeaderboardNextSeasonSchedule(id);
        return (await Services.Server.GetLeaderboard(id, board, Services.Server.RunningSeason)).Count > 0 && (await Services.Server.GetLeaderboardReward(id, board)).Count > 0;
    }
}
