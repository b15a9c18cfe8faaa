/*
 * Blurs what lies far away, with distances taken from the alpha that the world shaders write.
 * PostProcessorCommon sets the constants of PreparePackAlphaConst before the main camera renders,
 * then passes the downsampled picture to Render. There a pre-blur pass shrinks it together with
 * the glow, a Gaussian blur smooths it, and a last pass samples it at the points of PoissonDisc.
 * DepthOfFieldEffect derives the strength of both blurs from a single radius.
 */
using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>Blurs the background: sharp up to one distance, fully blurred from another one on.</summary>
public sealed class DepthOfFieldEffect : PostProcessorEffect<DepthOfFieldEffect>
{
    public const float GaussianBlurRadiusMin = .1f, GaussianBlurRadiusMax = 1.5f;
    public const float CocMin = .1f, CocThreshold = .3f, CocMax = 3;

    [Authored] public float StartDistance { get; set; } = 5;
    [Authored] public float StopDistance { get; set; } = 20;
    [Authored] public float CircleOfConfusionRadius { get; set; } = 2;

    /// <summary>
    /// Fades the effect in for small radii: .1 gives 0, .2 gives .5, and everything from .3 on
    /// gives 1.
    /// </summary>
    public float EffectIntensity => Math.Clamp((CircleOfConfusionRadius - CocMin) / (CocThreshold - CocMin), 0, 1);

    /// <summary>
    /// Maps radii from .1 to 3 onto .1 to 1.5, so the default of 2 gives about 1.02. The lower end
    /// stays above 0 because the Gaussian weights are divided by the square of this value.
    /// </summary>
    public float GaussianBlurRadius =>
        Maths.Lerp(GaussianBlurRadiusMin, GaussianBlurRadiusMax, (CircleOfConfusionRadius - CocMin) / (CocMax - CocMin));
}

public static class PoissonDisc
{
    /// <summary>
    /// The packed count must stay half the sample count, and both must match the length of Samples,
    /// as the loop below reads them in pairs.
    /// </summary>
    public const int SampleCount = 12, PackedOffsetsCount = 6;

    /// <summary>Evenly distributed, but without a visible pattern.</summary>
    public static readonly Vector2[] Samples =
    [
        new(-.326212f, -.40581f), new(-.840144f, -.07358f), new(-.695914f, .457137f), new(-.203345f, .620716f),
        new(.96234f, -.194983f), new(.473434f, -.480026f), new(.519456f, .767022f), new(.185461f, -.893124f),
        new(.507431f, .064425f), new(.89642f, .412458f), new(-.32194f, -.932615f), new(-.791559f, -.59771f),
    ];

    private static readonly Vector4[] Buffer = new Vector4[PackedOffsetsCount];

    /// <summary>Returns two points in each vector; the next call overwrites them.</summary>
    public static Vector4[] PrecomputePackedOffsets(Vector2 texelSize, float radius)
    {
        // Turns points of the unit disc into texture coordinates. The scale repeats x and y
        // because each vector holds two points: k = 1 packs samples 2 and 3.
        var scale = new Vector4(texelSize, texelSize.X, texelSize.Y) * radius;
        for (var k = 0; k < PackedOffsetsCount; k++)
            Buffer[k] = new Vector4(Samples[2 * k], Samples[2 * k + 1].X, Samples[2 * k + 1].Y) * scale;
        return Buffer;
    }
}

public sealed class DepthOfFieldRenderer
{
    public const string DepthOfFieldShader = "Postprocess/DepthOfField", PreBlurShader = "Postprocess/PreBlurDof";
    public const int DofHeight = 180;

    private readonly PostProcessorCommon _postprocessor;
    private readonly RenderTarget _blurPassRT0_small, _blurPassRT1_small, _blurPassRT1_4x4;
    private readonly Material _depthOfFieldMaterial, _preBlurMaterial;
    private readonly GaussianBlurRenderer _gaussianBlur;

    public DepthOfFieldRenderer(PostProcessorCommon postprocessor)
    {
        _postprocessor = postprocessor;
        _blurPassRT0_small = postprocessor.CreateRenderTextureFixedSize("BlurPass0_small", DofWidth, DofHeight);
        _blurPassRT1_small = postprocessor.CreateRenderTextureFixedSize("BlurPass1_small", DofWidth, DofHeight);
        _blurPassRT1_4x4 = postprocessor.CreateRenderTexture("BlurPass1_4x4", 4, 4);
        _depthOfFieldMaterial = postprocessor.CreateMaterial(DepthOfFieldShader, isRenderToBackbuffer: false);
        _preBlurMaterial = postprocessor.CreateMaterial(PreBlurShader, isRenderToBackbuffer: false);
        _gaussianBlur = new(postprocessor, GaussianBlurSampleCount.Taps_5);
    }

    private static int DofWidth => Graphics.ScreenSize.Width * DofHeight / Graphics.ScreenSize.Height;
    /// <summary>
    /// Reads the width from the texture, which keeps the size it was created with. For 320 by 180
    /// and a radius of 2, the points lie up to 2/320 and 2/180 from the pixel.
    /// </summary>
    private Vector2 DofTexelSize => new(1f / _blurPassRT0_small.Width, 1f / DofHeight);

    public RenderTarget Render(RenderTarget colorDepth_4x4, RenderTarget brightpass_4x4, RenderTarget bloomTexture, DepthOfFieldEffect dof)
    {
        MaterialSetupUtils.SetTexelSize(_preBlurMaterial, _blurPassRT0_small);
        MaterialSetupUtils.SetTexture(_preBlurMaterial, Snid.BloomTex, bloomTexture, TextureFilter.Bilinear);
        _postprocessor.Blit(_blurPassRT0_small, colorDepth_4x4, _preBlurMaterial, TextureFilter.Bilinear);
        // Alpha is blurred along with the colours. This has to happen before the last pass, which
        // reads the smoothed texture.
        _gaussianBlur.ApplyBlur(_blurPassRT0_small, _blurPassRT1_small, _blurPassRT0_small, dof.GaussianBlurRadius, 1, blurAlpha: true);

        _depthOfFieldMaterial.Values.Set(Snid.Offsets, PoissonDisc.PrecomputePackedOffsets(DofTexelSize, dof.CircleOfConfusionRadius));
        _depthOfFieldMaterial.Values.Set(Snid.DepthOfFieldIntensity, dof.EffectIntensity);
        MaterialSetupUtils.SetTexture(_depthOfFieldMaterial, Snid.MaskTex, brightpass_4x4, TextureFilter.Point);
        _postprocessor.Blit(_blurPassRT1_4x4, _blurPassRT0_small, _depthOfFieldMaterial, TextureFilter.Bilinear);
        return _blurPassRT1_4x4;
    }

    /// <summary>Returns constants for converting distance into the alpha that world shaders write: 0 where blur starts, 1 where it is full.</summary>
    public static Vector4 PreparePackAlphaConst(DepthOfFieldEffect dof)
    {
        // Distance times X plus Y gives the blur: with 5 and 20, X is 1/15 and Y is -1/3, so 12.5
        // metres gives .5. Equal distances would divide by zero; X and Y are then 0, which means
        // no blur anywhere.
        var range = dof.StopDistance - dof.StartDistance;
        return range == 0 ? new(0, 0, 0, 1) : new(1 / range, -dof.StartDistance / range, 0, 1);
    }
}
