/*
 * Holds the ids by which passes hand values and textures to their materials. Each field converts a
 * property name to a PropertyId when the class is initialised, so that code running every frame
 * needn't look up strings. The strings must match the names declared in the shaders, which the C#
 * compiler can't check.
 */
using Vantra;

namespace QVX.Render;

/// <summary>The shader properties of all full-screen passes, looked up once.</summary>
public static class Snid
{
    /// <summary>
    /// Both downsamplers write a quarter of the requested intensity here.
    /// </summary>
    public static readonly PropertyId BloomIntensity = "_BloomIntensity";
    public static readonly PropertyId BloomSaturationFactor = "_BloomSaturationFactor";
    public static readonly PropertyId BloomTex = "_BloomTex";
    public static readonly PropertyId WideBloomTex = "_WideBloomTex";
    public static readonly PropertyId BloomThreshold = "_BloomThreshold";
    public static readonly PropertyId BlurOffsets = "_BlurOffsets";
    public static readonly PropertyId BlurTex = "_BlurTex";
    public static readonly PropertyId BlurWeights = "_BlurWeights";
    public static readonly PropertyId BrightpassTex = "_BrightpassTex";
    public static readonly PropertyId ColorBoost = "_ColorBoost";
    /// <summary>
    /// The w part holds the split toning balance, mapped from 0..1 to -1..1, plus the brightness.
    /// </summary>
    public static readonly PropertyId ColorCorrectionConst1 = "_ColorCorrectionConst1";
    public static readonly PropertyId ColorCorrectionConst2 = "_ColorCorrectionConst2";
    public static readonly PropertyId DepthOfFieldRadius = "_DepthOfFieldRadius";
    public static readonly PropertyId DepthOfFieldIntensity = "_DepthOfFieldIntensity";
    public static readonly PropertyId DepthPackAlphaConst = "_DepthPackAlphaConst";
    public static readonly PropertyId ExcludeFromMotionBlur = "_ExcludeFromMotionBlur";
    /// <summary>
    /// Carries a, b and the range of the curve in x, y and z; w is 0.
    /// </summary>
    public static readonly PropertyId HdrConst = "_HdrConst";
    public static readonly PropertyId MainTex = "_MainTex";
    public static readonly PropertyId MarkerAmp = "_MarkerAmp";
    public static readonly PropertyId MaskTex = "_MaskTex";
    public static readonly PropertyId MotionBlurFocus = "_MotionBlurFocus";
    public static readonly PropertyId MotionBlurIntensity = "_MotionBlurIntensity";
    public static readonly PropertyId MotionBlurRadius = "_MotionBlurRadius";
    public static readonly PropertyId MotionBlurSoftness = "_MotionBlurSoftness";
    public static readonly PropertyId Offsets = "_Offsets";
    public static readonly PropertyId PreComposeTex = "_PreComposeTex";
    public static readonly PropertyId PrevVisibilityTex = "_PrevVisibilityTex";
    public static readonly PropertyId TexelSize = "_TexelSize";
    public static readonly PropertyId TexelSizeAndDir = "_TexelSizeAndDir";
    /// <summary>
    /// The squared radius times x, plus y, gives the darkness. With the default radii and colour,
    /// intensity 1 and a camera looking along the X axis, x is about 1.945 and y about -0.110, so
    /// darkness starts at radius 0.238 and reaches 0.8 at 0.684.
    /// </summary>
    public static readonly PropertyId VignetteConst = "_VignetteConst";
    public static readonly PropertyId VignetteColor = "_VignetteColor";
    public static readonly PropertyId VignetteRoundness = "_VignetteRoundness";
    public static readonly PropertyId VisibilityFactor = "_VisibilityFactor";
    public static readonly PropertyId VisibilityPassConst = "_VisibilityPassConst";
    public static readonly PropertyId VtxTransform = "vtxTransform";
}
