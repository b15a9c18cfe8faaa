using Vantra;

namespace QVX.Render;

/// <summary>
/// Base of the effects that scenes switch on with their objects. One of each kind is active: the last enabled.
/// </summary>
public abstract class PostProcessorEffect<T> : Component where T : PostProcessorEffect<T>
{
    /// <summary>The one that counts; null when none is on.</summary>
    public static T? ActiveInstance => GameLoop.Current.Part<Active>().Instance;

    private sealed class Active
    {
        public T? Instance { get; set; }
    }

    protected override void OnEnable() => GameLoop.Current.Part<Active>().Instance = (T)this;

    protected override void OnDisable()
    {
        // Another one that was switched on later stays.
        if (ActiveInstance == this) GameLoop.Current.Part<Active>().Instance = null;
    }
}
