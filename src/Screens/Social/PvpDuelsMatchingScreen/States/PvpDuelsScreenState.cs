using Vantra;

namespace QVX.UI.States;

/// <summary>A state of a duel for stakes, which animates its parts of the screen in and out.</summary>
public abstract class PvpDuelsScreenState(IUIScreenStatesContext context)
{
    protected IUIScreenStatesContext Context { get; } = context;

    public abstract void EnterState();

    /// <summary>Completes when the next state may come.</summary>
    public abstract Task ExitState();

    /// <summary>Plays an animation until it has ended, or another one has replaced it.</summary>
    protected async Task PlayToEnd(string stateName)
    {
        var animator = Context.StatesAnimator;
        animator.Play(stateName);
        while (animator.Exists() && animator.Object.ActiveInHierarchy && animator.Playing && animator.IsCurrentState(stateName)) await Frame.Next();
    }

    protected void ShowOpponent()
    {
        Context.OpponentInfoObject.SetActive(true);
        Context.OpponentTiersInfo.SetActive(true);
        Context.ShowOpponentInfo();
    }

    protected void ShowTurn(bool isPlayers)
    {
        Context.PlayerTurnArrow.SetActive(isPlayers);
        Context.OpponentTurnArrow.SetActive(!isPlayers);
        Context.StartStateCountdown();
    }
}
