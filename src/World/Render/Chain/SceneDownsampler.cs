/*
 * Shrinks the camera's picture and extracts its bright parts for later passes. Create picks one of
 * two variants: one makes just the smallest bright pass in a single blit, the other runs two blits
 * and also returns colour with depth at two sizes. Both create their targets once and overwrite
 * them in Render, so the contents of an Output last only until the next call. Texel sizes are set
 * in the constructors, which ties an instance to the size of its camera target.
 */
using Vantra;

namespace QVX.Render;

/// <summary>Downsamples the camera's picture and separates its bright parts.</summary>
public abstract class SceneDownsampler(PostProcessorCommon postprocessor, RenderTarget cameraRT)
{
    protected PostProcessorCommon Postprocessor => postprocessor;
    protected RenderTarget CameraRT => cameraRT;

    /// <summary>"4x2" is a quarter of the width and half of the height. Textures that are not provided are null.</summary>
    public readonly record struct Output(
        RenderTarget? ColorDepth_4x2, RenderTarget? Brightpass_4x2, RenderTarget? ColorDepth_4x4, RenderTarget Brightpass_4x4);

    /// <summary>
    /// Brightpass_4x4 comes from both variants. With bloomOnly the other three textures are null,
    /// so effects that read them need the full variant.
    /// </summary>
    public static SceneDownsampler Create(PostProcessorCommon postprocessor, RenderTarget cameraRT, bool bloomOnly) =>
        bloomOnly ? new SceneDownsamplerBloomOnly(postprocessor, cameraRT) : new SceneDownsamplerBloomAndDepth(postprocessor, cameraRT);

    public abstract Output Render(float bloomThreshold, float bloomIntensity);
}

public sealed class SceneDownsamplerBloomOnly : SceneDownsampler
{
    public const string Downsample_4x4_SimpleShader = "Postprocess/Downsample_4x4_Simple";

    private readonly RenderTarget _brightpassRT_4x4;
    private readonly Material _downsample_4x4_SimpleMaterial;

    public SceneDownsamplerBloomOnly(PostProcessorCommon postprocessor, RenderTarget cameraRT) : base(postprocessor, cameraRT)
    {
        _brightpassRT_4x4 = postprocessor.CreateRenderTexture("BrightPass_4x4", 4, 4);
        _downsample_4x4_SimpleMaterial = postprocessor.CreateMaterial(Downsample_4x4_SimpleShader, isRenderToBackbuffer: false);
        MaterialSetupUtils.SetTexelSize(_downsample_4x4_SimpleMaterial, cameraRT);
    }

    public override Output Render(float bloomThreshold, float bloomIntensity)
    {
        _downsample_4x4_SimpleMaterial.Values.Set(Snid.BloomThreshold, bloomThreshold);
        _downsample_4x4_SimpleMaterial.Values.Set(Snid.BloomIntensity, bloomIntensity / 4);
        Postprocessor.Blit(_brightpassRT_4x4, CameraRT, _downsample_4x4_SimpleMaterial, TextureFilter.Bilinear);
        return new(null, null, null, _brightpassRT_4x4);
    }
}

public sealed class SceneDownsamplerBloomAndDepth : SceneDownsampler
{
    public const string Downsample_4x2_Shader = "Postprocess/Downsample_4x2";
    public const string Downsample_2x2_SimpleShader = "Postprocess/Downsample_2x2_Simple";

    /// <summary>
    /// One blit writes the colour and the bright pass of a size together, so the two targets of
    /// each pair are created with equal sizes.
    /// </summary>
    private readonly RenderTarget _colorDepthRT_4x2, _brightpassRT_4x2, _colorDepthRT_4x4, _brightpassRT_4x4;
    private readonly Material _downsample_4x2_Material, _downsample_2x2_SimpleMaterial;
    private readonly MaterialKeywordWrapper _motionBlurKeyword, _depthOfFieldKeyword;

    public SceneDownsamplerBloomAndDepth(PostProcessorCommon postprocessor, RenderTarget cameraRT) : base(postprocessor, cameraRT)
    {
        _colorDepthRT_4x2 = postprocessor.CreateRenderTexture("ColorDepth_4x2", 4, 2);
        _brightpassRT_4x2 = postprocessor.CreateRenderTexture("BrightPass_4x2", 4, 2);
        _colorDepthRT_4x4 = postprocessor.CreateRenderTexture("ColorDepth_4x4", 4, 4);
        _brightpassRT_4x4 = postprocessor.CreateRenderTexture("BrightPass_4x4", 4, 4);
        _downsample_4x2_Material = postprocessor.CreateMaterial(Downsample_4x2_Shader, isRenderToBackbuffer: false);
        MaterialSetupUtils.SetTexelSize(_downsample_4x2_Material, cameraRT);
        _downsample_2x2_SimpleMaterial = postprocessor.CreateMaterial(Downsample_2x2_SimpleShader, isRenderToBackbuffer: false);
        // The second blit reads the 4x2 textures, so its texel size comes from one of them and not
        // from the camera.
        MaterialSetupUtils.SetTexelSize(_downsample_2x2_SimpleMaterial, _brightpassRT_4x2);
        _motionBlurKeyword = new(_downsample_4x2_Material, "MOTION_BLUR", defaultValue: false);
        _depthOfFieldKeyword = new(_downsample_2x2_SimpleMaterial, "DEPTH_OF_FIELD", defaultValue: false);
    }

    public override Output Render(float bloomThreshold, float bloomIntensity)
    {
        // Effects come and go while this object lives, so the keywords are refreshed on each call.
        // Motion blur switches the shader of the first blit, depth of field that of the second.
        _motionBlurKeyword.Enabled = PostProcessor.IsMotionBlurActive;
        _depthOfFieldKeyword.Enabled = DepthOfFieldEffect.ActiveInstance is not null;
        // Threshold and intensity go to the first blit alone, because the second derives its
        // bright pass from the one made here.
        _downsample_4x2_Material.Values.Set(Snid.BloomThreshold, bloomThreshold);
        _downsample_4x2_Material.Values.Set(Snid.BloomIntensity, bloomIntensity / 4);
        Postprocessor.Blit(_colorDepthRT_4x2, _brightpassRT_4x2, CameraRT, _downsample_4x2_Material, TextureFilter.Point);

        // The colour and depth texture is the source of the second blit, so the bright pass has to
        // be bound separately. Just the height is halved in this step: a camera target of
        // 1920x1080 becomes 480x540 in the first blit and 480x270 here. The order is fixed, as
        // this step reads what the first one wrote.
        MaterialSetupUtils.SetTexture(_downsample_2x2_SimpleMaterial, Snid.BrightpassTex, _brightpassRT_4x2, TextureFilter.Bilinear);
        Postprocessor.Blit(_colorDepthRT_4x4, _brightpassRT_4x4, _colorDepthRT_4x2, _downsample_2x2_SimpleMaterial, TextureFilter.Bilinear);
        return new(_colorDepthRT_4x2, _brightpassRT_4x2, _colorDepthRT_4x4, _brightpassRT_4x4);
    }
}
