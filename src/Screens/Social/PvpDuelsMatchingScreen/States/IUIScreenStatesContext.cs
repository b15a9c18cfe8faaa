using Vantra;

namespace QVX.UI.States;

/// <summary>The parts of a duel's screen that its states animate, show and hide.</summary>
public interface IUIScreenStatesContext
{
    Planimator StatesAnimator { get; }

    /// <summary>The rival and the name of their car.</summary>
    SceneObject OpponentInfoObject { get; }
    SceneObject PlayerTurnArrow { get; }
    SceneObject OpponentTurnArrow { get; }

    /// <summary>Rating and class of the rival's car.</summary>
    SceneObject OpponentTiersInfo { get; }
    PvpDuelsRandomCarRotator RandomCarRotator { get; }
    PvpDuelsTimersSwitch TimersSwitch { get; }

    /// <summary>Counts down to the end of the turn.</summary>
    void StartStateCountdown();

    /// <summary>Shows the rival, whose car ends the passing of others.</summary>
    void ShowOpponentInfo();
}
