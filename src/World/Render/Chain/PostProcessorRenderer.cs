/*
 * Owns the camera's render target and turns it into the finished picture. Each frame PreCompose
 * must run first, gathering bloom, vignette and optional blur in a small target; FinalCompose then
 * reads that target together with CameraRT, applies the colour correction and draws to the screen.
 * Without a new PreCompose, FinalCompose would add the light of an earlier frame. The two static
 * methods only pack settings into shader constants and touch no state.
 */
using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>The last two steps of the chain: combines all light to be added at a quarter of the size, and draws the picture to the screen.</summary>
public sealed class PostProcessorRenderer
{
    public const string PrecomposeShader = "Postprocess/PreCompose", ComposeShader = "Postprocess/Compose", BlurKeyword = "_BLUR";

    private readonly PostProcessorCommon _postprocessor;
    private readonly TextureFilter _cameraRtFilterMode;
    private readonly RenderTarget _precomposeRT_lowRes;
    private readonly Material _precomposeMaterial, _finalComposeMaterial;

    public PostProcessorRenderer(PostProcessorCommon postprocessor, bool isUltra)
    {
        _postprocessor = postprocessor;
        CameraRT = postprocessor.CreateCameraRenderTexture();
        _precomposeRT_lowRes = isUltra
            ? postprocessor.CreateRenderTexture("Precomposed_4x2", 4, 2)
            : postprocessor.CreateRenderTexture("Precomposed_4x4", 4, 4);
        var hasSmoothEdges = CameraRT.Samples > 1;
        // Point sampling is chosen only when target and screen match pixel for pixel and
        // multisampling has already smoothed the edges. A scaled picture, or one whose edges are
        // left to SMOOTH_EDGES, is read bilinearly.
        _cameraRtFilterMode = (CameraRT.Width, CameraRT.Height) == Graphics.ScreenSize && hasSmoothEdges ? TextureFilter.Point : TextureFilter.Bilinear;
        _precomposeMaterial = postprocessor.CreateMaterial(PrecomposeShader, isRenderToBackbuffer: false);
        _finalComposeMaterial = postprocessor.CreateMaterial(ComposeShader, isRenderToBackbuffer: true);
        _finalComposeMaterial.SetKeyword("SMOOTH_EDGES", !hasSmoothEdges);
        MaterialSetupUtils.SetTexelSize(_finalComposeMaterial, CameraRT);
    }

    public RenderTarget CameraRT { get; }

    /// <summary>Returns (a, b, range) of the curve a·x² + b·x, which reaches 1 at the range and is a straight line at linearity 1.</summary>
    public static Vector4 ComputeHdrConstant(float hdrRange, float hdrLinearity)
    {
        // A range of 4 gives a = -0.0625 and b = 0.5, so x = 4 yields -1 + 2 = 1, and the curve is
        // flat there. Linearity moves the pair towards (0, 1), which returns x unchanged. The
        // range must not be 0, as both terms divide by it.
        var (a, b) = (-1 / (hdrRange * hdrRange), 2 / hdrRange);
        return new(Maths.LerpUnclamped(a, 0, hdrLinearity), Maths.LerpUnclamped(b, 1, hdrLinearity), hdrRange, 0);
    }

    public void PreCompose(RenderTarget? downsampledCamera, RenderTarget? blurOutput, RenderTarget bloomTexture, RenderTarget wideBloom,
        VignetteEffect? vignette, float carSpeedKMH, Camera mainCamera, float hdrRange, float hdrLinearity)
    {
        var values = _precomposeMaterial.Values;
        // The material keeps its values between frames, so a missing vignette has to write zeros
        // and black; otherwise the last one would stay in the picture.
        values.Set(Snid.VignetteConst, vignette?.GetConstant(carSpeedKMH, mainCamera.Transform.Forward) ?? default);
        values.Set(Snid.VignetteColor, vignette?.Color ?? Color.Black);
        if (vignette is not null) values.Set(Snid.VignetteRoundness, vignette.Roundness);
        // The keyword is written on each call, so that a frame without blur doesn't go on using
        // the texture bound earlier.
        _precomposeMaterial.SetKeyword(BlurKeyword, blurOutput is not null);
        if (blurOutput is not null) MaterialSetupUtils.SetTexture(_precomposeMaterial, Snid.BlurTex, blurOutput, TextureFilter.Bilinear);
        values.Set(Snid.HdrConst, ComputeHdrConstant(hdrRange, hdrLinearity));
        MaterialSetupUtils.SetTexture(_precomposeMaterial, Snid.BloomTex, bloomTexture, TextureFilter.Bilinear);
        MaterialSetupUtils.SetTexture(_precomposeMaterial, Snid.WideBloomTex, wideBloom, TextureFilter.Bilinear);
        _postprocessor.Blit(_precomposeRT_lowRes, downsampledCamera, _precomposeMaterial, TextureFilter.Point);
    }

    public void FinalCompose(ColorCorrectionSettings settings, float saturationFactor)
    {
        var (first, second) = ComputeColorCorrection(settings, saturationFactor);
        _finalComposeMaterial.Values.Set(Snid.ColorCorrectionConst1, first);
        _finalComposeMaterial.Values.Set(Snid.ColorCorrectionConst2, second);
        MaterialSetupUtils.SetTexture(_finalComposeMaterial, Snid.PreComposeTex, _precomposeRT_lowRes, TextureFilter.Bilinear);
        _postprocessor.Blit(null, CameraRT, _finalComposeMaterial, _cameraRtFilterMode);
    }

    /// <summary>Returns the gains of dark and of bright colours, which the shader interpolates by brightness.</summary>
    public static (Vector4 First, Vector4 Second) ComputeColorCorrection(ColorCorrectionSettings settings, float saturationFactor)
    {
        var saturation = settings.Saturation * saturationFactor;
        // This equals half the contrast. With contrast 1, saturation 1, black shadows and
        // highlights, balance 0.5 and brightness 0, First becomes (1, 1, 1, 0) and Second (0.5,
        // 0.5, 0.5, 0).
        var offset = .5f - (1 - settings.Contrast) * .5f;
        var shadow = new Vector3(settings.ShadowColor.R, settings.ShadowColor.G, settings.ShadowColor.B);
        var highlight = new Vector3(settings.HighlightColor.R, settings.HighlightColor.G, settings.HighlightColor.B);
        return (
            new((shadow + new Vector3(.5f)) * saturation + new Vector3(offset), 2 * settings.SplitToningBalance - 1 + settings.Brightness),
            new((highlight - shadow) * saturation + new Vector3(offset), 1 - saturation + settings.Brightness));
    }
}
