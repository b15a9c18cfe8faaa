namespace QVX.UI.States;

/// <summary>Shows passing cars in the other lane until a rival was found; then both entry stakes go into the bank.</summary>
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
        ShowOpponent(); // the rival is already shown while the bank fills
        return PlayToEnd(ShowBankAnim);
    }
}
