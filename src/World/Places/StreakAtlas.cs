using Vantra;

namespace QVX.Render;

/// <summary>The texture for a lamp's streak on wet ground: brightest at the lamp, long above it, short below.</summary>
internal static class StreakAtlas
{
    private const int Width = 32, Height = 128;

    /// <summary>Position of the lamp in the texture, as a share of the height from the top. The same for all assets.</summary>
    private const float LampAt = .85f;

    private static StreakyLightAtlas? _shared;

    public static StreakyLightAtlas Shared => _shared ??= new(Create());

    private static Texture2D Create()
    {
        var texture = new Texture2D(Width, Height) { Name = "streak" };
        for (var y = 0; y < Height; y++)
            for (var x = 0; x < Width; x++)
            {
                var across = (x + .5f) / Width * 2 - 1;
                var fromTop = 1 - (y + .5f) / Height;
                var along = fromTop < LampAt ? MathF.Pow(fromTop / LampAt, 2.2f) : Maths.SmoothStep(1, 0, (fromTop - LampAt) / (1 - LampAt));
                var strength = MathF.Exp(-7 * across * across) * (1 - across * across) * along;
                texture.SetPixel(x, y, new(strength, strength, strength));
            }
        return texture;
    }
}
