namespace Vantra;

/// <summary>The stages of a frame, in order. No game code runs outside them.</summary>
public enum FrameStage
{
    /// <summary>The events of the window, pointer, keys and pads since the last frame.</summary>
    Input,

    /// <summary>0 to n steps of exactly 0.02 s of game time; none at time scale 0.</summary>
    FixedStep,

    Update,

    /// <summary>Routines and waits, then the continuations that were posted before this stage.</summary>
    Routines,

    /// <summary>Clips, state machines, timelines: parents before children.</summary>
    Animation,

    LateUpdate,

    /// <summary>Lays out the parts of the interface that changed.</summary>
    Layout,

    /// <summary>Pictures that the cameras will need: the post-processing frame, the screen blur.</summary>
    BeforeRender,

    Cameras,

    /// <summary>The interface, over everything.</summary>
    Interface,

    /// <summary>After the picture was drawn; deferred destruction follows.</summary>
    EndOfFrame,
}
