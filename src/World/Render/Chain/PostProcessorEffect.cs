using Vantra;

namespace QVX.Render;

/// <summary>Base class of the effects that scenes enable together with their objects. Only one of each kind is active: the last enabled.</summary>
public abstract class PostProcessorEffect<T> : Component where T : PostProcessorEffect<T>
{
    /// <summary>The active instance; null if none is enabled.</summary>
    public static T? ActiveInstance => GameLoop.Current.Part<Active>().Instance;

    private sealed class Active
    {
        public T? Instance { get; set; }
    }

    protected override void OnEnable() => GameLoop.Current.Part<Active>().Instance = (T)this;

    protected override void OnDisable()
    {
        // An instance that was enabled later stays active.
        if (ActiveInstance == this) GameLoop.Current.Part<Active>().Instance = null;
    }
}
