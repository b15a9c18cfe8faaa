using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using QVX.UI;
using Server.Remote.Calls.RaceValidation;
using Vantra;

namespace QVX.Race;

/// <summary>
/// Follows a race that the launcher has started. The back end validates and settles it while the finish is still shown; then come the
/// outcome, the result, and the way back to the menus.
/// </summary>
/// <param name="raceId">The id of a race on this device that the back end settles; empty for others.</param>
/// <param name="duelId">The id of a duel, which its race server settles; null for others.</param>
internal sealed class LaunchedRace(RaceSettings settings, string raceId, string location, string? duelId = null) : IRaceExit
{
    /// <summary>Seconds to wait for an answer of the back end, and for the whole report; after that the game continues without it.</summary>
    private const double AnswerTimeout = 20, ReportTimeout = 2 * AnswerTimeout;

    private readonly TaskCompletionSource<InboxRaceEndCommand> _ended = new();
    private readonly string? _playerId = Services.User.Id;
    private Task<ValidateRaceCallResult>? _validation;
    private Task<(Dictionary<RewardType, ItemArray> Rewards, int Spent)>? _report;
    private Task<RaceOutcome>? _settling;
    private UserData? _user;
    private bool _hasBegun, _isOver, _isDeadHeat;
    private int _condition;

    public string RaceId => raceId;

    private RaceMode? Mode => settings.RaceBalance?.Mode;
    private bool IsOnline => settings.RaceBalance is { IsOnline: true };

    /// <summary>Called before the race's scene is loaded.</summary>
    public LaunchedRace Begin()
    {
        Listen();
        return this;
    }

    public void BeginRace()
    {
        _hasBegun = true;
        if (raceId.Length > 0) ReportBegin().Forget();
    }

    public Task<bool> ConfirmResult(DragRace race, bool isWin)
    {
        var verdict = ValidateRaceResult(race.DragRaceProvider, isWin);
        _isDeadHeat = race.IsDeadHeat;
        _settling = Settle(race.DragRaceProvider, isWin, verdict);
        return verdict;
    }

    /// <summary>Shows the outcome and the result, unless the player is just leaving: a duel may end in that moment.</summary>
    public void ShowResult(DragRace race)
    {
        if (!_isOver) ShowOutcomeAndResult(race).Forget();
    }

    public void Leave()
    {
        if (_isOver) return;
        End();
        (Mode == RaceMode.Free ? Services.Navigator.CleanAndLeaveLesson() : Services.Navigator.ReturnFromRace(wrongConnection: false)).Forget();
    }

    /// <summary>Ends the race without a result. If it never began, it is cancelled at the back end, so that it costs nothing.</summary>
    public void End()
    {
        if (_isOver) return;
        _isOver = true;
        StopListening();
        if (Mode == RaceMode.Free) Services.Tutorial.ReleaseRace(); // the lesson may not have begun
        if (!_hasBegun && raceId.Length > 0) Services.Server.CallOffRace(raceId).Forget();
    }

    /// <summary>Waits until the race is reported, if it has a result. Call it before the next one is selected: the back end then knows only that one.</summary>
    /// <exception cref="TimeoutException">The back end does not answer. The report continues.</exception>
    public async Task AwaitReport()
    {
        if (_report is null) return;
        Services.Server.RetryRaceCalls();
        await WithTimeout(_report.TryExecute());
    }

    private async Task ReportBegin()
    {
        await Services.Server.BeginRace(raceId);
        Services.RaceEvents.RaiseRaceBegun(raceId, settings);
    }

    private async Task ShowOutcomeAndResult(DragRace race)
    {
        await Services.RaceEnd.ShowOutcome(race.IsDeadHeat ? null : race.IsWin == true, race.DragRaceProvider.OpponentCar is null, _settling!);
        if (_isOver) return; // an error has led the player away meanwhile, and the result would open in their next race
        race.ShowsPanel = true;
        var outcome = await _settling!;
        if (!_isOver) await Services.RaceEnd.ShowResult(outcome);
    }

    /// <summary>Asks the back end, which simulates the race again, whether the player has won. Without an answer, the result of this game counts.</summary>
    private async Task<bool> ValidateRaceResult(IDragRaceMode race, bool isWin)
    {
        // A false start cannot be simulated again.
        if (!IsNeedValidateRaceTime || race.PlayerCar!.Vyro!.CommonCar.IsFalseStart) return isWin;
        try
        {
            Log.Debug($"Revalidate race, local result, is winner: {isWin}...");
            _validation = Services.Server.ValidateRace(raceId, Mode!.Value, Describe(race));
            var answer = await WithTimeout(_validation);
            Log.Debug($"Revalidate race, remote result, is winner: {answer.Success}, player: {answer.PlayerTime}, opponent: {answer.OpponentTime}.");
            return answer.Success;
        }
        catch (Exception e)
        {
            Log.Error(e);
            return isWin;
        }
    }

    /// <param name="isWin">The result of this game, which is shown if the back end does not answer.</param>
    private async Task<RaceOutcome> Settle(IDragRaceMode race, bool isWin, Task<bool> verdict)
    {
        // The scene may be gone when the answers come.
        var isFalseStart = race.PlayerCar!.Vyro!.CommonCar.IsFalseStart;
        var end = new RaceEndEssentials
        {
            RaceId = raceId, Settings = settings, RaceLocation = location,
            PlayerTime = isFalseStart ? 0 : race.PlayerFinishedTime, OpponentTime = race.OpponentFinishedTime, RaceStats = race.PlayerRaceStats, IsWin = isWin,
        };
        var (rewards, spent, isCounted) = (new Dictionary<RewardType, ItemArray>(), 0, true);
        try
        {
            // The report continues after the timeout: a victory counts however late it arrives.
            if (raceId.Length > 0 || IsOnline) (rewards, spent) = await WithTimeout(_report = Report(end, verdict), ReportTimeout);
            else
            {
                if (Mode == RaceMode.Free) rewards[RewardType.Base] = Services.Tutorial.GetRaceRewards();
                if (Services.User.GameContext is not null) Services.RaceEvents.RaiseRaceEnd(end);
            }
        }
        catch (Exception e)
        {
            if (!_ended.Task.IsCanceled) Log.Error(e);
            isCounted = false;
        }
        finally
        {
            StopListening();
        }
        Log.Info($"{Mode} race {(end.IsWin ? "won" : "lost")}: {end.PlayerTime:0.000} s, the opponent {end.OpponentTime:0.000} s");
        return new(end, rewards, spent) { IsFalseStart = isFalseStart, IsReported = isCounted, IsCalledOff = _ended.Task.IsCanceled };
    }

    /// <summary>Reports the race to the back end, and its official outcome to the game.</summary>
    /// <returns>The rewards, and the percentage of its condition that the car has lost.</returns>
    private async Task<(Dictionary<RewardType, ItemArray> Rewards, int Spent)> Report(RaceEndEssentials end, Task<bool> verdict)
    {
        // A back end that checks races would count one without a replay as a defeat.
        var isWin = _validation is not null && Services.Server.Link.ChecksRaces ? (await _validation).Success : await verdict;
        var settled = Preview(end, isWin);
        if (raceId.Length > 0) await Services.Server.FinishRace(raceId, end.PlayerTime, end.RaceStats, isWin);
        // The race counts even if this event is lost: an online one was settled by its server.
        if (raceId.Length == 0 || !Services.Server.Link.ReportsLastEvent) await WaitResultFromServer().TryExecute();
        if (_isDeadHeat) _ended.TrySetCanceled(); // the back end calls it off, but has not said so yet
        if (_ended.Task.IsCanceled) await _ended.Task; // it was called off
        if (_ended.Task.IsCompletedSuccessfully) settled = _ended.Task.Result;
        await Services.User.AwaitUserState(); // the player may have restarted the game because of the connection
        if (Services.User.Id != _playerId) throw new OperationCanceledException("Another player has signed in since the race.");
        var rewards = await RaceRewards.Collect(settled, settings, isWin);
        end.IsWin = isWin;
        Services.RaceEvents.RaiseRaceEnd(end);
        return (rewards, settled is null ? 0 : GetRaceDurabilitySpending());
    }

    /// <summary>Returns the command with which the back end settles the race, in case its event is lost. Call it before the race is reported.</summary>
    private InboxRaceEndCommand? Preview(RaceEndEssentials end, bool isWin)
    {
        if (Services.User is not { Id: { } player, CurrentCar: { } car } user) return null;
        var result = new RaceResult(raceId, isWin ? player : "", [end.RaceStats.ToPlayerRaceResultDetails(player, end.PlayerTime, "")]);
        var command = new InboxRaceEndCommand(new(raceId, settings.RaceBalance!.Name, RaceType.Local, Mode!.Value, [new(player, car.Id)], result), playerIsClubMember: Services.Club.Exist, null, null);
        return command.Check(user.Game) ? command : null;
    }

    private Task<InboxRaceEndCommand> WaitResultFromServer() => WithTimeout(_ended.Task);

    /// <summary>The difference between the whole percentages that the player saw before the race and sees now.</summary>
    private int GetRaceDurabilitySpending() => Math.Max(0, _condition - Condition);

    /// <summary>Called before the race begins: the server of an online race may know the end before this game does.</summary>
    private void Listen()
    {
        _user = Services.User;
        _condition = Condition;
        _user.ServerEvent += OnServerEvent;
        if (Mode == RaceMode.PvPAnte) UnfinishedDuel.Begin();
    }

    private void StopListening()
    {
        if (_user is null) return;
        _user.ServerEvent -= OnServerEvent;
        _user = null;
        if (Mode == RaceMode.PvPAnte) UnfinishedDuel.End();
    }

    private void OnServerEvent(IAggregateEvent evt)
    {
        if (evt is GameCommandExecutedEvent { CommandExecuted: InboxRaceEndCommand command })
        {
            if (command.RaceDetails.RaceId == (duelId ?? raceId)) _ended.TrySetResult(command); // a duel that the player has left ends later
        }
        else if (IsOnline && evt is PvpStakesStatusEvent { Error: true }) CancelRace().Forget();
    }

    /// <summary>Cancels a race whose server has failed, because it would never end. Waits a second first, in case its result still arrives.</summary>
    private async Task CancelRace()
    {
        _ended.TrySetCanceled();
        await Wait.RealSeconds(1);
        if (_settling is null && DragRace.Current?.DragRaceProvider is OnlineDragRaceProvider { RaceIsFinished: false } race) race.GiveUp(isCalledOff: true);
    }

    private static int Condition => Services.User.CurrentCar is { } car ? DurabilityStatesSo.ToPercent(car.State.DurabilityState.DurabilityPercentage) : 0;

    private RaceValidationDetails Describe(IDragRaceMode race) => new()
    {
        PlayerRaceDetails = race.PlayerRaceStats.ToCarRaceDetails(),
        OpponentRaceDetails = race.OpponentRaceStats.ToCarRaceDetails(),
        TrackSettings = new(race.IsBurnout, race.IsWetAsphalt, race.Distance),
        CampaignDetails = new(settings.CampaignRace?.Name),
        DivisionsDetails = new(settings.Subdivision?.Name, settings.UpgradesRandomSeed),
        PlayerCarAssetName = settings.OwnerCar,
        OpponentCarAssetName = settings.OpponentCar,
    };

    private bool IsNeedValidateRaceTime => raceId.Length > 0
        && (Services.Server.Link.ChecksRaces || Services.User.GameContext?.GameBalance.FeatureSwitch is { RaceValidation: true });

    private static async Task<T> WithTimeout<T>(Task<T> answer, double seconds = AnswerTimeout)
    {
        var end = GameTime.UnscaledNow + seconds;
        await Wait.Until(() => answer.IsCompleted || GameTime.UnscaledNow > end);
        return answer.IsCompleted ? await answer : throw new TimeoutException("The back end did not answer.");
    }
}
