using Vantra;

namespace QVX.Render;

/// <summary>The one picture of a lamp drawn out in wet ground: bright at the lamp, long upwards, short below.</summary>
internal static class StreakAtlas
{
    private const int Width = 32, Height = 128;

    /// <summary>Where the lamp lies, from the top; all assets share this share of up and down.</summary>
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
