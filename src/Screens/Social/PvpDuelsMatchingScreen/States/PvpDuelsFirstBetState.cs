namespace QVX.UI.States;

/// <summary>The player may open the betting.</summary>
public sealed class PvpDuelsFirstBetState(IUIScreenStatesContext context) : PvpDuelsScreenState(context)
{
    public const string ShowFirstBetAnim = "ShowFirstBet", HideFirstBetAnim = "HideFirstBet";

    public override void EnterState()
    {
        Context.StatesAnimator.Play(ShowFirstBetAnim);
        ShowOpponent();
        ShowTurn(isPlayers: true);
    }

    public override Task ExitState() => PlayToEnd(HideFirstBetAnim);
}
