namespace Vyro.Internal;

/// <summary>The handedness sign of the left-handed world in single precision. See <see cref="FConst.RhValue"/> for fixed point.</summary>
public readonly struct RH
{
    public const float Value = -1f;
}
