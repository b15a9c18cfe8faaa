namespace Vyro.Internal;

/// <summary>The sign of the left-handed world in single precision; <see cref="FConst.RhValue"/> is its twin.</summary>
public readonly struct RH
{
    public const float Value = -1f;
}
