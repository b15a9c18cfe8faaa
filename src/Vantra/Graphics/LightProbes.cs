using System.Numerics;

namespace Vantra;

/// <summary>Light from all directions at one place, as second-order spherical harmonics.</summary>
public struct SphericalHarmonics
{
    [System.Runtime.CompilerServices.InlineArray(9)]
    private struct Coefficients
    {
        private Vector3 _first;
    }

    private Coefficients _coefficients;

    /// <param name="direction">Towards the light.</param>
    public void AddDirectionalLight(Vector3 direction, Color color, float intensity)
    {
        var (x, y, z) = (direction.X, direction.Y, direction.Z);
        ReadOnlySpan<float> basis =
        [
            .282095f, -.488603f * y, .488603f * z, -.488603f * x,
            1.092548f * x * y, -1.092548f * y * z, .315392f * (3 * z * z - 1), -1.092548f * x * z, .546274f * (x * x - y * y),
        ];
        // The constant makes a surface that faces the light as bright as the light.
        var light = new Vector3(color.R, color.G, color.B) * (intensity * 2.956793f);
        for (var i = 0; i < 9; i++) _coefficients[i] += light * basis[i];
    }
}

/// <summary>Baked light of the loaded scenes. Scenes that compute their light, as all of this game do, have none.</summary>
public sealed class LightProbes
{
    private SphericalHarmonics[] _baked = [];
    private int _firstOfScene;

    /// <summary>Returns a copy; changes take effect once it is assigned.</summary>
    public static SphericalHarmonics[] Baked
    {
        get => (SphericalHarmonics[])GameLoop.Current.Part<LightProbes>()._baked.Clone();
        set => GameLoop.Current.Part<LightProbes>()._baked = value;
    }

    /// <summary>Index of the first probe of the visible scene.</summary>
    public static int FirstOfScene
    {
        get => GameLoop.Current.Part<LightProbes>()._firstOfScene;
        set => GameLoop.Current.Part<LightProbes>()._firstOfScene = value;
    }
}
