using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Game.Helpers;
using QVX.Cloud.Shared.Game.Items;
using QVX.Cloud.Shared.Utilities;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using Server.Remote.Calls.RaceValidation;

namespace QVX.BackEnd;

/// <summary>Handles races that run on the player's device. They are paid in advance, and the reported result is settled once.</summary>
internal sealed class LocalRaces(PlayerRequest request)
{
    private const int MaxShifts = 20;
    private const float MaxTime = 600;

    /// <summary>The number of races that are paid for with tickets, and may still be cancelled.</summary>
    public int RefundableTickets => (Record.Match is { IsForStakes: false, Price.Amount: > 0 } ? 1 : 0) + (Record.OpenRace is { HasBegun: false } race && GetPrice(race).Amount > 0 ? 1 : 0);

    private PlayerRecord Record => request.Record;

    /// <summary>Charges for a race and opens it. Returns its id; null if the player may not start it. A race that was still open lapses.</summary>
    public string? Start(RaceDetails? details)
    {
        if (details is null or { RaceId.Length: > ClientCommandExecutor.MaxIdLength }) return null;
        var requestId = details.RaceId ?? "";
        if (requestId.Length > 0 && Record.OpenRace is { } open && open.RequestId == requestId) return open.Details.RaceId; // a retry, perhaps delayed until the player was driving
        if (Record.CommandIds.Contains(requestId)) return null; // delayed even longer: that race is over
        if (FindCar(details) is not { } car || FindMode(details) is not { } mode) return null;
        if (new WorkshopJobs(request).Find(car.Id) is not null || car.State.DurabilityState.DurabilityPercentage <= 0 || car.State.IsLocked) return null;
        if (mode.Mode == RaceMode.Campaign && !HasCampaignRace()) return null;
        RefundUnstarted();
        FinishInterrupted();
        if (!Pay(mode, car)) return null;

        var id = RandomSource.NewId();
        CampaignRace? campaign = mode.Mode == RaceMode.Campaign ? request.Game.PlayerState.CampaignProgress.CurrentRace : null;
        var band = mode.Mode == RaceMode.Divisions ? DivisionStanding.Find(request.Game, car.Id)?.Band.Name : null;
        Record.OpenRace = new OpenRace(
            details with { RaceId = id, RaceType = RaceType.Local, RaceResult = null }, request.Now, Campaign: campaign, Band: band, RequestId: details.RaceId,
            Car: RequiresReplay ? Serializer.DeserializeFromBson<CarState>(Serializer.SerializeToBson(car.State)) : null);
        if (requestId.Length > 0) Record.RememberCommand(requestId);
        request.Save();
        return id;
    }

    /// <summary>Cancels a race that the player has left before driving, or whose scene could not be loaded.</summary>
    /// <param name="raceId">The race's id, or the one under which the client has asked for it, if it never received the answer.</param>
    public void CallOff(string? raceId)
    {
        if (raceId is not { Length: > 0 and <= ClientCommandExecutor.MaxIdLength }) return;
        if (Record.OpenRace is { } race && (race.Details.RaceId == raceId || race.RequestId == raceId))
        {
            RefundUnstarted();
        }
        else if (!Record.CommandIds.Contains(raceId))
        {
            Record.RememberCommand(raceId); // the request for the race may still arrive
            request.Save();
        }
    }

    /// <summary>Cancels the open race and refunds its ticket if the player has not driven in it, for example because the game crashed.</summary>
    public void RefundUnstarted()
    {
        if (Record.OpenRace is not { HasBegun: false } race) return;
        Record.OpenRace = null;
        request.Save();
        Refund(GetPrice(race), "race");
    }

    /// <summary>Marks the race as begun: from now on its ticket is not refunded, however the race ends.</summary>
    public void Begin(string? raceId)
    {
        if (Record.OpenRace is not { HasBegun: false } race || race.Details.RaceId != raceId) return;
        Record.OpenRace = race with { HasBegun = true };
        request.Save();
    }

    /// <summary>Validates a race by a replay, once: otherwise a modified client could try inputs and cancel every run that loses.</summary>
    public ValidateRaceCallResult ValidateByReplay(OpenRace race, RaceValidationDetails details)
    {
        if (race.Replay is { } known) return known;
        var (player, opponent) = new RaceReplay(request, details).Run(race);
        var replay = new ValidateRaceCallResult(player > 0 && (opponent == 0 || player < opponent), player, opponent);
        Record.OpenRace = race with { Replay = replay, HasBegun = true };
        request.Save();
        return replay;
    }

    /// <exception cref="RefusedException">The result is not one of the open race, or is impossible.</exception>
    public void Finish(RaceResult? result)
    {
        if (result?.RaceId is { } id && Record.SettledRace?.RaceId == id) return; // a retry
        if (Record.OpenRace is not { } race || result?.RaceId != race.Details.RaceId) throw new RefusedException("The player has not started this race.");

        var own = result!.PlayerDetails?.Find(player => player?.PlayerId == request.PlayerId);
        if (own is null || own.Shifts is null || own.ShiftsCount > MaxShifts || !(own.RaceTime is > 0 and < MaxTime))
            throw new RefusedException("The race result is incomplete or impossible.");
        if (!CanBeOver(race, Math.Max(own.RaceTime, race.Replay?.PlayerTime ?? 0))) throw new RefusedException("The race cannot be over yet.");
        if (!IsSelected(race)) throw new RefusedException("The player has since chosen another race.");
        if (!TrySettle(race, own, isWon: race.Replay?.Success ?? (!RequiresReplay && result.Winner == request.PlayerId)))
            throw new RefusedException("The rules refused the race result.");
    }

    /// <summary>
    /// Finishes a won race if the client was closed or lost its connection before it could: settles one that was validated but not
    /// reported, and pays the campaign's reward. Call it before another race is selected or opened.
    /// </summary>
    public void FinishInterrupted()
    {
        // Without the client's report, the driver's grades are unknown. They only reduce the wear.
        if (Record.OpenRace is { Replay: { Success: true, PlayerTime: var time } } open && CanBeOver(open, time) && IsSelected(open))
            TrySettle(open, new(request.PlayerId, time, 0, null, 0, [], null), isWon: true);

        if (Record.SettledRace is not { IsWon: true, IsFinished: false, Campaign: { } place } race || place != request.Game.PlayerState.CampaignProgress.CurrentRace) return;
        request.Run(new FinishCampaignRaceCommand(win: true));
        Record.SettledRace = race with { IsFinished = true };
        request.Save();
    }

    /// <summary>Charges the tickets of a race, if it costs any. Returns false if the player has too few.</summary>
    public bool Pay(RaceModeBalance mode, CarStateObject car)
    {
        if (request.Run(new InboxSpendRaceCostCommand(mode, car.Id, null, null)) is null) return false;
        if (!RaceHelper.GetRaceCost(car.State.Balance, mode).Equals(ItemAmount.None)) new Missions(request).Count(MissionTriggerType.SpendTicket);
        return true;
    }

    /// <summary>Refunds the tickets of a race, if it has cost any. May exceed the storage limit, which applies only to tickets that regenerate.</summary>
    public void Refund(ItemAmount price, string sender)
    {
        if (request.Balance.GetItem(price.ItemName) is not { } ticket) return;
        new Missions(request).Uncount(MissionTriggerType.SpendTicket);
        var before = request.Game.Inventory.GetAmount(ticket);
        request.Run(new InboxAddItemsCommand([price], null, sender));
        if (before + price.Amount - request.Game.Inventory.GetAmount(ticket) is not (> 0 and var cut)) return;
        request.Game.Inventory.AddItemWithOverflow(new ItemAmount(ticket, cut), ItemSourceType.Inbox, sender);
        request.ReloadClient();
    }

    /// <summary>Whether enough time has passed for a race of this duration. It is unknown if the clock was set back meanwhile.</summary>
    private bool CanBeOver(OpenRace race, float time) =>
        !request.Core.Setup.ChecksRaces || request.Now < race.StartedAt || request.Now - race.StartedAt >= TimeSpan.FromSeconds(time);

    /// <summary>Whether a campaign race is still the one that the player has selected.</summary>
    private bool IsSelected(OpenRace race) => race.Campaign is not { } campaign || campaign == request.Game.PlayerState.CampaignProgress.CurrentRace;

    /// <returns>False if the rules refuse the result.</returns>
    private bool TrySettle(OpenRace race, PlayerRaceResultDetails own, bool isWon)
    {
        var standing = race.Details.RaceMode == RaceMode.Divisions ? DivisionStanding.Find(request.Game, race.Details.Players![0].CarObjectId) : null;

        var result = new RaceResult(race.Details.RaceId, isWon ? request.PlayerId : "", [own]);
        var isMember = request.Core.Clubs.FindTagOf(request.PlayerId) is not null;
        if (request.Run(new InboxRaceEndCommand(race.Details with { RaceResult = result }, isMember, null, null)) is null) return false;

        standing?.RaiseIfFinished(request);
        Record.OpenRace = null;
        Record.SettledRace = new SettledRace(race.Details.RaceId!, isWon, race.Campaign, IsFinished: false);
        if (isWon) CountVictory();
        PlayerCards.Update(request);
        request.Save();
        return true;
    }

    public void CountVictory()
    {
        new Missions(request).Count(MissionTriggerType.WinRace);
        request.Core.Clubs.CountVictory(request.PlayerId, request.Now);
    }

    private ItemAmount GetPrice(OpenRace race) =>
        FindCar(race.Details) is { } car && FindMode(race.Details) is { } mode ? RaceHelper.GetRaceCost(car.State.Balance, mode) : ItemAmount.None;

    /// <summary>Returns the player's car; null unless the details name only this player, with a car that they own.</summary>
    private CarStateObject? FindCar(RaceDetails details) => details.Players is [{ } player] && player.PlayerId == request.PlayerId
        ? request.Game.PlayerContext.FindCarObjectById(player.CarObjectId)
        : null;

    private RaceModeBalance? FindMode(RaceDetails details) =>
        Array.Find(request.Balance.RaceModes, mode => mode.Name == details.RaceBalanceName) is { IsOnline: false } mode
            && mode.Mode == details.RaceMode && Unlocks.IsUnlocked(request.Game, mode.UnlockRequired) ? mode : null;

    private bool RequiresReplay => request.Core.Setup.ChecksRaces || request.Balance.FeatureSwitch is { RaceValidation: true };

    private bool HasCampaignRace() =>
        Array.Exists(request.Balance.CampaignRaces, race => new CampaignRace(race) == request.Game.PlayerState.CampaignProgress.CurrentRace);
}
