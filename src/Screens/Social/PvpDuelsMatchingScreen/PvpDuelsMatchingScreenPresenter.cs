using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Items;
using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Takes part in the betting. What is shown follows from the match alone, whichever way its changes come.</summary>
public sealed class PvpDuelsMatchingScreenPresenter : Presenter<PvpDuelsMatchingScreenModel>
{
    /// <summary>The back end still takes a bet that is a little late.</summary>
    private static readonly TimeSpan RestartMatchingSafeDelay = TimeSpan.FromSeconds(5);

    private DuelMatch? _match;
    private MatchStakesPod? _seen;
    private ItemAmount _ownRaise = ItemAmount.None, _stakeBeforeRaise = ItemAmount.None;
    private bool _isStaking;

    private MatchStakesPod? Pod => _match?.State?.StakesPod;

    public override Task UpdateModel()
    {
        var player = Services.User.GameContext;
        _seen = Pod;
        Model.Opponent = _match?.Rival;
        Model.EntryStake = player?.GameBalance.Stakes?.EntryStake ?? ItemAmount.None;
        Model.Table = _seen is null || Model.Opponent is null ? null : new(_seen, player!.PlayerId, player.GameBalance);
        Model.CurrentState = Model.Table is null ? ScreenState.OpponentSearching : _isStaking ? ScreenState.WaitingOpponentBet : Model.Table.State;
        (Model.OwnRaise, Model.StakeBeforeRaise) = (_ownRaise, _stakeBeforeRaise);
        Model.AllowToExitStakes = Model.Table is { IsFinished: false };
        return Task.CompletedTask;
    }

    public void ResetMatching() => (_match, _seen, _ownRaise, _isStaking) = (new(RaceMode.PvPAnte), null, ItemAmount.None, false);

    public async Task StartMatching()
    {
        if (!Screens.IsInStack<PvpDuelsMatchingScreen>()) return; // left as soon as it was there
        var match = _match!;
        if (await match.RunRemoteRace() is not { } obstacle || match != _match) return;
        await match.Leave();
        await CloseExitConfirmationPopup();
        await PvpDuelsMatchingScreen.Close();
        if (match.StakesBack >= 2) await MsgPopup.Open("lbl_racescr_win", "lbl_duel_left_alone", Markup.Escape(match.Rival?.Name ?? ""));
        else if (match.StakesBack >= 1) await MsgPopup.Open("lbl_result_draw_title", "lbl_result_draw");
        else InfoPopup.Open(obstacle);
    }

    /// <summary>Every frame.</summary>
    public void Follow()
    {
        if (_match is null) return;
        _match.Follow();
        if (Pod == _seen) return;
        if (Pod is { Finished: true }) CloseExitConfirmationPopup().Forget();
        Screens.ReportChange();
    }

    public void OnBetHardCurrency(int currentBet) => Raise(Model.Table!.MaxHardStake, currentBet);
    public void OnRaiseSoftCurrencyBet(int currentBet) => Raise(Model.Table!.MaxSoftStake, currentBet);
    public void OnRaiseCurrentBet(int raiseAmount) => Raise(Model.Table!.CurrentStakeItem, raiseAmount);
    public void OnCallAndRaceCurrentBet() => Stake(Model.Table!.CurrentStakeItem, ItemAmount.None).Forget();

    public void OnDeclineCallAndStartRace() => DeclineAndRace();
    public void OnRacePreviousBet() => DeclineAndRace();

    /// <summary>No more than what is in the bank: the race comes.</summary>
    private void DeclineAndRace() => Stake(new(Model.Table!.CurrentStakeItem.Item ?? Model.EntryStake.Item, 0), ItemAmount.None).Forget();

    public void OnStateTimerCompleted()
    {
        if (Pod is not { Finished: false } pod || _isStaking) return;
        if (pod.EndOfTurn > Services.GetTime()) return; // it was the turn before: somebody has answered at the last moment
        if (Model.CurrentState == ScreenState.WaitingOpponentBet) RestartMatching(pod).Forget();
        else DeclineAndRace();
    }

    /// <returns>Whether the player may go now. During the betting he is asked first.</returns>
    public async Task<bool> OnGoBack()
    {
        if (_match is null or { GivesWay: true }) return true;
        if (_match.Rival is null) return await _match.Leave();
        if (Model is not { AllowToExitStakes: true, Table: { } table }) return false;
        await PvpDuelsExitConfirmationPopup.Open(new(table.Bank.Item, table.Bank.Amount / 2), _match.Rival.Name, () => OnExitConfirm().Forget());
        return false;
    }

    /// <summary>The screen is gone, however that came: nobody searches for a player who is not there.</summary>
    public void Forget()
    {
        if (_match is { Rival: null } match) match.Leave().Forget();
    }

    private static Task CloseExitConfirmationPopup() => Screens.IsInStack<PvpDuelsExitConfirmationPopup>() ? PvpDuelsExitConfirmationPopup.Close() : Task.CompletedTask;

    private async Task OnExitConfirm()
    {
        if (await _match!.Leave()) await PvpDuelsMatchingScreen.Close();
    }

    private void Raise(ItemAmount currency, int by)
    {
        var pending = Model.Table!.CurrentStakeItem;
        Stake(new(currency.Item, pending.Amount + by), new(currency.Item, by)).Forget();
    }

    private async Task Stake(ItemAmount stake, ItemAmount raise)
    {
        if (_isStaking || Pod is not { Finished: false }) return;
        SetupWaitState(raise);
        try
        {
            // A refused one ends the duel, which the match itself tells.
            await Services.Duels.MakeStake(stake);
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            Log.Error(e);
            InfoPopup.Open("lbl_duel_bet_error");
        }
        finally
        {
            _isStaking = false;
            Screens.ReportChange();
        }
    }

    /// <summary>The answers go at once.</summary>
    private void SetupWaitState(ItemAmount raise)
    {
        (_isStaking, _ownRaise, _stakeBeforeRaise) = (true, raise, Model.Table!.PreviousStakeItem);
        PvpDuelsMatchingScreen.Screen.RepaintNow();
    }

    /// <summary>The rival has let his time run out, and not even the back end says anything.</summary>
    private async Task RestartMatching(MatchStakesPod pod)
    {
        var match = _match!;
        await Wait(RestartMatchingSafeDelay);
        if (match != _match || match.HasLeft || Pod != pod || !await match.Leave()) return;
        await CloseExitConfirmationPopup();
        ResetMatching();
        Screens.ReportChange();
        await StartMatching();
    }

    private static async Task Wait(TimeSpan time)
    {
        for (var end = GameTime.UnscaledNow + time.TotalSeconds; GameTime.UnscaledNow < end;) await Frame.Next();
    }
}
