namespace QVX.UI.States;

/// <summary>The rival decides, or the player's own bet is being sent.</summary>
public sealed class PvpDuelsWaitingOpponentBetState(IUIScreenStatesContext context) : PvpDuelsScreenState(context)
{
    public const string ShowWaitingAnim = "ShowWaiting", HideWaitingAnim = "HideWaiting";

    public override void EnterState()
    {
        Context.StatesAnimator.Play(ShowWaitingAnim);
        ShowOpponent();
        ShowTurn(isPlayers: false);
    }

    public override Task ExitState() => PlayToEnd(HideWaitingAnim);
}
