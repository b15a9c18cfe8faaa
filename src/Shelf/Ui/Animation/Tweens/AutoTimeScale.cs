using QVX.Tutorial;
using Vantra;

namespace QVX.UI;

/// <summary>Slows the whole game down or speeds it up, and with it every tween on game time.</summary>
public sealed class AutoTimeScale : AutoAnimation<float>
{
    public AutoTimeScale() => From = To = 1;

    public override float Current
    {
        get => GameTime.Scale;
        set => TimeScaler.Set(value);
    }

    public AutoTimeScale Init(float from, float to)
    {
        (From, To) = (from, to);
        return this;
    }

    protected override void Apply(float lerp01) => Current = Maths.Lerp(From, To, lerp01);
}
