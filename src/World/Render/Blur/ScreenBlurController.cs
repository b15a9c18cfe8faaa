using Vantra;

namespace QVX.UI;

/// <summary>
/// Moves a screen in front of the blurred picture while it is at or above the topmost blurred screen. Belongs on every screen of the
/// stack.
/// </summary>
public sealed class ScreenBlurController : Component
{
    private int _layer;

    private sealed class Current
    {
        public IBlurStack? Stack { get; set; }
    }

    /// <summary>The game's screen manager, which registers itself here.</summary>
    public static IBlurStack? Stack
    {
        get => GameLoop.Current.Part<Current>().Stack;
        set => GameLoop.Current.Part<Current>().Stack = value;
    }

    public bool HasBlur { get; private set; }

    /// <summary>Index of the screen in the stack; updated each time the screen becomes active.</summary>
    public int StackIndex { get; set; } = -1;

    protected override void OnWake()
    {
        _layer = Object.Layer;
        HasBlur = Get<ScreenBlur>() is not null;
    }

    protected override void OnEnable() => StackIndex = Stack?.GetInStackIndex(this) ?? -1;
    protected override void OnDisable() => Object.Layer = _layer;

    protected override void Update()
    {
        var blurred = Stack?.CurrentBlurInStackIndex ?? -1;
        Object.Layer = blurred < 0 || StackIndex < blurred ? _layer : Stack!.BlurLayer;
    }
}
