using QVX.SerializationData.Balance;
using Vantra;

namespace Balance.Assets;

/// <summary>Colours of configuration records as the engine's.</summary>
public static class IntColorExtensions
{
    public static Color ToColor(this IntColor color) => new(color.R / 255f, color.G / 255f, color.B / 255f);
}
