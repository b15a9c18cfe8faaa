using QVX.SerializationData.Balance;
using Vantra;

namespace Balance.Assets;

/// <summary>Colours of configuration records as the engine's, and back.</summary>
public static class IntColorExtensions
{
    public static Color ToColor(this IntColor color) => new(color.R / 255f, color.G / 255f, color.B / 255f);

    public static IntColor ToIntColor(this Color color) => new((int)(color.R * 255) & 0xFF, (int)(color.G * 255) & 0xFF, (int)(color.B * 255) & 0xFF);
}
