namespace QVX.UI;

/// <summary>Passes its progress to a callback.</summary>
public sealed class AutoAnimationCode : AutoAnimation
{
    public Action<float>? ApplyAnimation { get; set; }

    protected override void Apply(float lerp01) => ApplyAnimation?.Invoke(lerp01);
}
