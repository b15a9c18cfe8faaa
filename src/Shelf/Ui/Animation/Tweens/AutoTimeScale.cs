using QVX.Tutorial;
using Vantra;

namespace QVX.UI;

/// <summary>Animates the speed of game time, which also affects all tweens that use it.</summary>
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
