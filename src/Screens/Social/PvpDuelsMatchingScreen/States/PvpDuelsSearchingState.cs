namespace QVX.UI.States;

/// <summary>Cars pass in the other lane, until somebody was found: then both stakes come into the bank.</summary>
public sealed class PvpDuelsSearchingState(IUIScreenStatesContext context) : PvpDuelsScreenState(context)
{
    public const string ShowSearchingAnim = "ShowSearching", ShowBankAnim = "ShowBank";

    public override void EnterState()
    {
        Context.StatesAnimator.Play(ShowSearchingAnim);
        Context.OpponentInfoObject.SetActive(false);
        Context.OpponentTiersInfo.SetActive(false);
        Context.PlayerTurnArrow.SetActive(false);
        Context.OpponentTurnArrow.SetActive(false);
        Context.RandomCarRotator.Play();
        Context.TimersSwitch.StartStopwatch();
    }

    public override Task ExitState()
    {
        ShowOpponent(); // while the bank fills the player sees already against whom
        return PlayToEnd(ShowBankAnim);
    }
}
