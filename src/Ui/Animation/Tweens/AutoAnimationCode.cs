namespace QVX.UI;

/// <summary>Hands its progress to code.</summary>
public sealed class AutoAnimationCode : AutoAnimation
{
    public Action<float>? ApplyAnimation { get; set; }

    protected override void Apply(float lerp01) => ApplyAnimation?.Invoke(lerp01);
}
