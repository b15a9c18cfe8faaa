namespace Vantra;

/// <summary>What happens in one frame, in this order; nothing runs outside it.</summary>
public enum FrameStage
{
    /// <summary>The events of the window, pointer, keys and pads since the last frame.</summary>
    Input,

    /// <summary>0 to n steps of exactly 0.02 s of game time; none at time scale 0.</summary>
    FixedStep,

    Update,

    /// <summary>Routines and waits, then the awaited work that was queued before this moment.</summary>
    Routines,

    /// <summary>Clips, state machines, timelines: parents before children.</summary>
    Animation,

    LateUpdate,

    /// <summary>Places the interface where something changed.</summary>
    Layout,

    /// <summary>Pictures that the cameras will need: the post-processing frame, the screen blur.</summary>
    BeforeRender,

    Cameras,

    /// <summary>The interface, over everything.</summary>
    Interface,

    /// <summary>After the picture was drawn; deferred destruction follows.</summary>
    EndOfFrame,
}
