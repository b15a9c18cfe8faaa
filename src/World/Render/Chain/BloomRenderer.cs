/*
 * Turns the bright pass into two blurred glow textures, a narrow one 128 pixels high and a wide
 * one 32 pixels high. Render shrinks and blurs the first, then feeds that result into the second,
 * so the wide glow inherits its saturation and boost. The textures and materials belong to the
 * PostProcessorCommon that creates them and are reused by each call, so a renderer is no longer
 * usable once the chain has released its components.
 */
using Vantra;

namespace QVX.Render;

/// <summary>
/// Renders the glow around lamps: everything that is brighter than white, downsampled and blurred. A second texture, four times smaller,
/// holds the wide part of the glow; sampling in a ring would instead show ghosts of every tube.
/// </summary>
public sealed class BloomRenderer
{
    public const string Downsample_8x4_BloomShader = "Postprocess/Downsample_8x4_bloom";
    public const int BloomHeight = 128, WideHeight = 32;

    private readonly PostProcessorCommon _postprocessor;
    private readonly RenderTarget _bloomRT0_tinyRes, _bloomRT1_tinyRes, _wideRT0, _wideRT1;
    private readonly Material _bloomDownsampleMaterial, _wideDownsampleMaterial;
    private readonly GaussianBlurRenderer _gaussianBlur;

    public BloomRenderer(PostProcessorCommon postProcessor)
    {
        _postprocessor = postProcessor;
        _bloomRT0_tinyRes = postProcessor.CreateRenderTextureFixedSize("Bloom0_tinyRes", Width(BloomHeight), BloomHeight);
        _bloomRT1_tinyRes = postProcessor.CreateRenderTextureFixedSize("Bloom1_tinyRes", Width(BloomHeight), BloomHeight);
        _wideRT0 = postProcessor.CreateRenderTextureFixedSize("WideBloom0", Width(WideHeight), WideHeight);
        _wideRT1 = postProcessor.CreateRenderTextureFixedSize("WideBloom1", Width(WideHeight), WideHeight);
        _bloomDownsampleMaterial = CreateDownsample(_bloomRT0_tinyRes);
        _wideDownsampleMaterial = CreateDownsample(_wideRT0);
        _gaussianBlur = new(postProcessor, GaussianBlurSampleCount.Taps_9, holdsLight: true);
    }

    public static int BloomWidth => Width(BloomHeight);

    /// <summary>The wide part of the glow after <see cref="Render"/>.</summary>
    public RenderTarget Wide => _wideRT0;

    public RenderTarget Render(RenderTarget brightpass_4x4, float bloomSaturationFactor, float bloomBoost, float bloomBlurSoftness)
    {
        _bloomDownsampleMaterial.Values.Set(Snid.BloomSaturationFactor, bloomSaturationFactor);
        _postprocessor.Blit(_bloomRT0_tinyRes, brightpass_4x4, _bloomDownsampleMaterial, TextureFilter.Bilinear);
        // The same texture can be source and destination because the horizontal pass writes to the
        // second texture and the vertical pass writes back.
        _gaussianBlur.ApplyBlur(_bloomRT0_tinyRes, _bloomRT1_tinyRes, _bloomRT0_tinyRes, bloomBlurSoftness, bloomBoost, blurAlpha: true);

        // Saturation and boost are 1 for the wide part, as its input already carries both; passing
        // the factors again would apply them twice.
        _wideDownsampleMaterial.Values.Set(Snid.BloomSaturationFactor, 1);
        _postprocessor.Blit(_wideRT0, _bloomRT0_tinyRes, _wideDownsampleMaterial, TextureFilter.Bilinear);
        _gaussianBlur.ApplyBlur(_wideRT0, _wideRT1, _wideRT0, bloomBlurSoftness, colorBoost: 1, blurAlpha: true);
        return _bloomRT0_tinyRes;
    }

    /// <summary>
    /// Keeps the aspect ratio of the screen, rounded down: at 1920 by 1080, a height of 128 gives
    /// 227 and 32 gives 56.
    /// </summary>
    private static int Width(int height) => Graphics.ScreenSize.Width * height / Graphics.ScreenSize.Height;

    private Material CreateDownsample(RenderTarget target)
    {
        var material = _postprocessor.CreateMaterial(Downsample_8x4_BloomShader, isRenderToBackbuffer: false);
        MaterialSetupUtils.SetTexelSize(material, target);
        return material;
    }
}
