using Vantra;

namespace QVX.UI.States;

/// <summary>What the states of a duel's screen move, show and hide.</summary>
public interface IUIScreenStatesContext
{
    Planimator StatesAnimator { get; }

    /// <summary>Who sits in the other lane.</summary>
    SceneObject OpponentInfoObject { get; }
    SceneObject PlayerTurnArrow { get; }
    SceneObject OpponentTurnArrow { get; }

    /// <summary>Rating and class of the rival's car.</summary>
    SceneObject OpponentTiersInfo { get; }
    PvpDuelsRandomCarRotator RandomCarRotator { get; }
    PvpDuelsTimersSwitch TimersSwitch { get; }

    /// <summary>To the end of the turn.</summary>
    void StartStateCountdown();

    /// <summary>The passing cars end with the rival's.</summary>
    void ShowOpponentInfo();
}
