using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Remote;
using QVX.SerializationData.Items;
using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Sends the player's bets. What the screen shows is derived only from the match, however its changes arrive.</summary>
public sealed class PvpDuelsMatchingScreenPresenter : Presenter<PvpDuelsMatchingScreenModel>
{
    /// <summary>
    /// How long to wait after the end of the rival's turn. The event of their bet may be lost, and is sent again after 30 seconds. Leaving
    /// earlier could cost the stake.
    /// </summary>
    private static readonly TimeSpan RestartMatchingSafeDelay = TimeSpan.FromSeconds(35);

    private static readonly TimeSpan ExitRetryDelay = TimeSpan.FromSeconds(2);

    private DuelMatch? _match;

    /// <summary>The duel that the player has confirmed to leave.</summary>
    private DuelMatch? _exited;

    private MatchStakesPod? _shownPod;
    private ItemAmount _ownRaise = ItemAmount.None, _stakeBeforeRaise = ItemAmount.None;

    /// <summary>The turn in which the player's bet is on its way. The next turn ends it, even if the answer to the bet is lost.</summary>
    private (DuelMatch? Match, int Turn) _stakedTurn;

    private MatchStakesPod? Pod => _match?.State?.StakesPod;
    private bool IsStaking => _match is not null && _stakedTurn == (_match, Pod?.Turn);

    /// <summary>Whether the player cannot answer now, because a bet or their exit is on its way.</summary>
    private bool IsWaiting => IsStaking || IsExiting;
    private bool IsExiting => _match is not null && (_match == _exited || _match.Status == RemoteStatus.CancelMatching);

    /// <summary>The betting as it is now; null until a rival was found.</summary>
    private DuelTable? Table => Pod is { } pod && _match?.Rival is not null && Services.User.GameContext is { } player ? new(pod, player.PlayerId, player.GameBalance) : null;

    public override Task UpdateModel()
    {
        var player = Services.User.GameContext;
        _shownPod = Pod;
        Model.Opponent = _match?.Rival;
        Model.EntryStake = player?.GameBalance.Stakes?.EntryStake ?? ItemAmount.None;
        Model.Table = Table;
        Model.CurrentState = Model.Table is null ? ScreenState.OpponentSearching : IsWaiting ? ScreenState.WaitingOpponentBet : Model.Table.State;
        (Model.OwnRaise, Model.StakeBeforeRaise) = (_ownRaise, _stakeBeforeRaise);
        Model.AllowToExitStakes = Model.Table is { IsFinished: false } && !IsExiting;
        return Task.CompletedTask;
    }

    public void ResetMatching() => (_match, _shownPod, _ownRaise) = (new(RaceMode.PvPAnte), null, ItemAmount.None);

    public async Task StartMatching()
    {
        if (!Screens.IsInStack<PvpDuelsMatchingScreen>()) return; // closed again at once
        var match = _match!;
        if (await match.RunRemoteRace() is not { } failureKey || match != _match) return;
        await match.Leave();
        await CloseExitConfirmationPopup();
        await PvpDuelsMatchingScreen.Close();
        if (match.RefundedStakes >= 2) await MsgPopup.Open("lbl_racescr_win", "lbl_duel_left_alone", Markup.Escape(match.Rival?.Name ?? ""));
        else if (match.RefundedStakes >= 1) await MsgPopup.Open("lbl_result_draw_title", "lbl_result_draw");
        else if (failureKey.Length > 0) InfoPopup.Open(failureKey);
    }

    /// <summary>Called every frame; updates the screen when the betting has changed.</summary>
    public void Poll()
    {
        if (_match is null) return;
        _match.Poll();
        if (Pod == _shownPod) return;
        if (Pod is { Finished: true }) CloseExitConfirmationPopup().Forget();
        Screens.ReportChange();
    }

    public void OnBetHardCurrency(int currentBet) => Raise(Model.Table!.MaxHardStake, currentBet);
    public void OnRaiseSoftCurrencyBet(int currentBet) => Raise(Model.Table!.MaxSoftStake, currentBet);
    public void OnRaiseCurrentBet(int raiseAmount) => Raise(Model.Table!.CurrentStakeItem, raiseAmount);
    public void OnCallAndRaceCurrentBet() => Stake(Model.Table!.CurrentStakeItem, ItemAmount.None).Forget();

    public void OnDeclineCallAndStartRace() => DeclineAndRace();
    public void OnRacePreviousBet() => DeclineAndRace();

    /// <summary>Declines to raise or to match, so that the race is for what is in the bank.</summary>
    private void DeclineAndRace() => Stake(new(Model.Table!.CurrentStakeItem.Item ?? Model.EntryStake.Item, 0), ItemAmount.None).Forget();

    public void OnStateTimerCompleted()
    {
        if (Pod is not { Finished: false } pod || IsWaiting) return;
        if (pod.EndOfTurn > Services.GetTime()) return; // that was the previous turn: an answer came at the last moment
        if (Model.CurrentState == ScreenState.WaitingOpponentBet) RestartMatching(pod).Forget();
        else DeclineAndRace();
    }

    /// <returns>Whether the player may leave now. During the betting, they are asked for confirmation first.</returns>
    public async Task<bool> OnGoBack()
    {
        if (_match is null or { CanClose: true }) return true;
        if (_match.Rival is null) return await _match.Leave();
        if (!Model.AllowToExitStakes) return false;
        await PvpDuelsExitConfirmationPopup.Open(() => Table?.Loss, _match.Rival.Name, () => OnExitConfirm().Forget());
        return false;
    }

    /// <summary>Cancels the search, however the screen was closed.</summary>
    public void Forget()
    {
        if (_match is { Rival: null } match) match.Leave().Forget();
        else if (_match is { IsRacing: false }) UnfinishedDuel.End(); // an error has led the player away, and told them
    }

    private static Task CloseExitConfirmationPopup() => Screens.IsInStack<PvpDuelsExitConfirmationPopup>() ? PvpDuelsExitConfirmationPopup.Close() : Task.CompletedTask;

    /// <summary>Leaves the duel, unless the race begins. A lost response is no refusal, so the game asks again.</summary>
    private async Task OnExitConfirm()
    {
        var match = _exited = _match!;
        Screens.ReportChange(); // hides the answers
        while (match == _match && !match.IsRacing && Screens.IsInStack<PvpDuelsMatchingScreen>())
        {
            if (await match.Leave())
            {
                await PvpDuelsMatchingScreen.Close();
                return;
            }
            await Wait(ExitRetryDelay);
        }
    }

    private void Raise(ItemAmount currency, int by)
    {
        var pending = Model.Table!.CurrentStakeItem;
        Stake(new(currency.Item, pending.Amount + by), new(currency.Item, by)).Forget();
    }

    private async Task Stake(ItemAmount stake, ItemAmount raise)
    {
        if (IsWaiting || Pod is not { Finished: false } pod) return;
        var staked = (_match, pod.Turn);
        SetupWaitState(staked, raise);
        try
        {
            // A refused bet ends the duel, which is seen in the match.
            await Services.Duels.MakeStake(stake);
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            Log.Error(e);
            if (!e.IsReported()) InfoPopup.Open("lbl_duel_bet_error"); // the bet may count
        }
        finally
        {
            if (_stakedTurn == staked) _stakedTurn = default;
            Screens.ReportChange();
        }
    }

    /// <summary>Switches to the waiting state at once, which hides the answers.</summary>
    private void SetupWaitState((DuelMatch?, int) turn, ItemAmount raise)
    {
        (_stakedTurn, _ownRaise, _stakeBeforeRaise) = (turn, raise, Model.Table!.MatchedStakeItem);
        PvpDuelsMatchingScreen.Screen.RepaintNow();
    }

    /// <summary>Searches again if the rival's time is over, and the back end has not reported anything either.</summary>
    private async Task RestartMatching(MatchStakesPod pod)
    {
        var match = _match!;
        await Wait(RestartMatchingSafeDelay);
        if (match != _match || match.HasLeft || IsExiting || Pod != pod || !await match.Leave()) return;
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
