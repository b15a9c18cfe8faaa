using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Animates the opacity of an object and its children.</summary>
public sealed class AutoAlphaCanvas : AutoAnimation<float>
{
    public AutoAlphaCanvas() => To = 1;

    [Authored(Optional = true)] public UiGroup? Target { get; set; }

    public override float Current
    {
        get => Faded.Opacity;
        set => Faded.Opacity = value;
    }

    private UiGroup Faded => Target ??= Object.GetOrAdd<UiGroup>();

    public void Play(float from, float to, Action? callback = null)
    {
        (From, To) = (from, to);
        Play(callback);
    }

    protected override void Apply(float lerp01) => Current = Maths.LerpUnclamped(From, To, lerp01);
}
