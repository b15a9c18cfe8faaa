namespace QVX.UI.States;

/// <summary>The rival has raised, and the player answers.</summary>
public sealed class PvpDuelsSecondBetState(IUIScreenStatesContext context) : PvpDuelsScreenState(context)
{
    public const string ShowSecondBetAnim = "ShowSecondBet", HideSecondBetAnim = "HideSecondBet";

    public override void EnterState()
    {
        Context.StatesAnimator.Play(ShowSecondBetAnim);
        ShowOpponent(); // this may be the first turn that is shown
        ShowTurn(isPlayers: true);
    }

    public override Task ExitState() => PlayToEnd(HideSecondBetAnim);
}
