/*
 * Smears the picture towards or away from the point where the road ends, more strongly at higher
 * speed. PostProcessorCommon sets the constants of PreparePackAlphaConst before the main camera
 * renders, and calls Render afterwards if depth of field is not active. Render first combines
 * scene and glow in one texture, then draws that through a mesh of stacked rings into a second
 * one, which it returns. The textures are reused, so the result lasts until the next call.
 */
using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>Blurs the scene radially from the end of the road; the blur grows with the car's speed.</summary>
public sealed class MotionBlurEffect : PostProcessorEffect<MotionBlurEffect>
{
    [Authored] public float MaxSpeedInKmh { get; set; } = 200;
    [Authored] public float MaxIntensity { get; set; } = 1;
    [Authored] public float MaxBlurRadius { get; set; } = .0272f;

    /// <summary>In metres; what lies beyond stays sharp.</summary>
    [Authored] public float MaxDistance { get; set; } = 129;
    [Authored] public float IntensityScale { get; set; } = 1;

    /// <summary>
    /// Slow motion weakens the blur only by the square root of the time scale. With the defaults,
    /// 100 km/h gives .5 at normal speed and .25 at a time scale of a quarter.
    /// </summary>
    public float GetStrength(float speedInKmh, float timeScale) =>
        MaxSpeedInKmh == 0 ? 0 : Math.Clamp(speedInKmh / MaxSpeedInKmh * MathF.Sqrt(timeScale) * IntensityScale, 0, 1);
}

public sealed class MotionBlurRenderer
{
    public const string PreBlurShader = "Postprocess/PreBlur", MotionBlurShader = "Postprocess/MotionBlur";

    private static readonly Vector2[] ViewportEdges = [new(0, 0), new(1, 0), new(0, 1), new(1, 1)];

    private readonly PostProcessorCommon _postprocessor;
    private readonly RenderTarget _blurPassRT0_4x2, _blurPassRT1_4x2;
    private readonly Material _motionBlurMaterial, _preBlurMaterial;

    /// <summary>Not shared, because its data exists only in the graphics card and is lost with the window.</summary>
    private readonly Mesh _customMesh = CreateCustomMesh("MotionBlurCustomGeometry", 16);

    public MotionBlurRenderer(PostProcessorCommon postprocessor)
    {
        _postprocessor = postprocessor;
        _blurPassRT0_4x2 = postprocessor.CreateRenderTexture("BlurPass0_4x2", 4, 2);
        _blurPassRT1_4x2 = postprocessor.CreateRenderTexture("BlurPass1_4x2", 4, 2);
        _motionBlurMaterial = postprocessor.CreateMaterial(MotionBlurShader, isRenderToBackbuffer: false);
        _preBlurMaterial = postprocessor.CreateMaterial(PreBlurShader, isRenderToBackbuffer: false);
    }

    public RenderTarget Render(RenderTarget colorDepth_4x2, RenderTarget brightpass_4x2, RenderTarget bloomTexture,
        float speedKMH, Camera camera, MotionBlurEffect blur)
    {
        MaterialSetupUtils.SetTexture(_preBlurMaterial, Snid.BloomTex, bloomTexture, TextureFilter.Bilinear);
        _postprocessor.Blit(_blurPassRT0_4x2, colorDepth_4x2, _preBlurMaterial, TextureFilter.Bilinear);

        var strength = blur.GetStrength(speedKMH, GameTime.Scale);
        var focus = GetFocusInViewport(camera);
        // The sign flips when the focus lies behind the camera, which reverses the direction of
        // the blur. A focus in the middle at strength .5 gives 1.414 * .5 * .0272, about .019.
        var radius = GetRadiusScaleFactor(new(focus.X, focus.Y)) * (focus.Z >= 0 ? 1 : -1) * strength * blur.MaxBlurRadius;
        MaterialSetupUtils.SetTexture(_motionBlurMaterial, Snid.MaskTex, brightpass_4x2, TextureFilter.Point);
        _motionBlurMaterial.Values.Set(Snid.MotionBlurFocus, new Vector4(focus, 0));
        _motionBlurMaterial.Values.Set(Snid.MotionBlurRadius, radius);
        _motionBlurMaterial.Values.Set(Snid.MotionBlurIntensity, strength * blur.MaxIntensity);
        _postprocessor.Blit(_blurPassRT1_4x2, _blurPassRT0_4x2, _motionBlurMaterial, TextureFilter.Bilinear, customMesh: _customMesh);
        return _blurPassRT1_4x2;
    }

    /// <summary>Returns the end of the strip in the viewport; z is negative if it lies behind the camera.</summary>
    public static Vector3 GetFocusInViewport(Camera camera) =>
        camera.WorldToViewport(camera.Transform.Position + Vector3.UnitX * 10000);

    /// <summary>
    /// Returns the factor that brings the distances from the focus to the four corners closest to
    /// 1, by least squares. In the middle, each distance is .707, so the result is 2.83 / 2 =
    /// 1.414; a focus far outside gives a small factor, which keeps the blur from growing with the
    /// distance. The divisor can't be 0, as no point lies on all corners at once.
    /// </summary>
    public static float GetRadiusScaleFactor(Vector2 focusInViewport)
    {
        float sum = 0, squares = 0;
        foreach (var corner in ViewportEdges)
        {
            var square = Vector2.DistanceSquared(corner, focusInViewport);
            sum += MathF.Sqrt(square);
            squares += square;
        }
        return sum / squares;
    }

    /// <param name="blurStaticScene">Whether the world is blurred and the cars stay sharp, or the reverse.</param>
    public static Vector4 PreparePackAlphaConst(MotionBlurEffect blur, bool blurStaticScene)
    {
        // Together with the constant 1 after it, this gives a value that falls from 1 at the
        // camera to 0 at MaxDistance. A distance of 0 turns the falloff off instead of dividing by
        // zero.
        var perMetre = blur.MaxDistance == 0 ? 0 : -1 / blur.MaxDistance;
        return blurStaticScene ? new(perMetre, 1, -1, 1) : new(perMetre, 1, 1, 0);
    }

    /// <summary>Creates square rings whose z runs from 0 to 1.</summary>
    public static Mesh CreateCustomMesh(string name, int subdivCount)
    {
        var vertices = new Vector3[4 * subdivCount];
        for (var i = 0; i < subdivCount; i++)
        {
            // Needs at least two rings, as a single one would give 0 / 0. With 16 rings, z grows
            // in steps of 1/15.
            var z = i / (subdivCount - 1f);
            ((Span<Vector3>)[new(0, 0, z), new(1, 0, z), new(1, 1, z), new(0, 1, z)]).CopyTo(vertices.AsSpan(4 * i));
        }
        // Each of the n - 1 gaps takes four sides of six indices, and the final square six more:
        // 24(n - 1) + 6 = 24n - 18, or 366 for 16 rings.
        var indices = new List<int>(24 * subdivCount - 18);
        for (var b = 0; b < 4 * (subdivCount - 1); b += 4)
            for (var side = 0; side < 4; side++)
            {
                // The corners run around the square, so neighbours share a side, and the remainder
                // leads from the fourth corner back to the first: b = 4 and side 3 join vertices 7
                // and 4 to 11 and 8 of the next ring.
                var (near, next) = (b + side, b + (side + 1) % 4);
                indices.AddRange([near, near + 4, next + 4, near, next + 4, next]);
            }
        var last = 4 * subdivCount;
        // Fills the last ring, where z is 1, with two triangles; the sides alone would leave a
        // hole there.
        indices.AddRange([last - 4, last - 3, last - 1, last - 3, last - 2, last - 1]);
        return FullscreenTriangle.Create(name, vertices, [.. indices]);
    }
}
