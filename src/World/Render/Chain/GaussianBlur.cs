using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>Texture reads per pixel in each pass. All but the middle one cover two texels.</summary>
public enum GaussianBlurSampleCount
{
    Taps_3 = 3,
    Taps_5 = 5,
    Taps_7 = 7,
    Taps_9 = 9,
}

/// <summary>Computes weights and offsets of a blur whose samples lie between two texels, so that the texture filter averages them for free.</summary>
public sealed class GaussianBlurConstantsCalculator
{
    private readonly int _tapsCount;
    private readonly float[] _gaussianFactors;
    private float _cachedSigma = -1;

    public GaussianBlurConstantsCalculator(int tapsCount)
    {
        _tapsCount = tapsCount;
        var valuesCount = (tapsCount - 1) / 2 + 1;
        _gaussianFactors = new float[2 * valuesCount - 1];
        Weights = new float[valuesCount];
        Offsets = new float[valuesCount];
    }

    public float[] Weights { get; }

    /// <summary>In texels from the middle, to both sides.</summary>
    public float[] Offsets { get; }

    public void Evaluate(float sigma)
    {
        if (sigma == _cachedSigma) return;
        _cachedSigma = sigma;

        var kernelWidth = 2 * _tapsCount - 1;
        var sum = 0f;
        for (var i = 0; i < _gaussianFactors.Length; i++)
        {
            var x = i - kernelWidth / 2f;
            _gaussianFactors[i] = MathF.Exp(-x * x / (2 * sigma * sigma)) / (2 * MathF.PI * sigma * sigma);
            sum += _gaussianFactors[i];
        }
        var center = _gaussianFactors[_tapsCount - 1];
        var scale = 1 / (center + 2 * (sum - center));
        foreach (ref var factor in _gaussianFactors.AsSpan()) factor *= scale;

        Weights[0] = _gaussianFactors[_tapsCount - 1];
        for (var j = 1; j < Weights.Length; j++)
        {
            var (near, far) = (_gaussianFactors[_tapsCount - 2 * j], _gaussianFactors[_tapsCount - 2 * j - 1]);
            Weights[j] = near + far;
            Offsets[j] = 2 * j - 1 + (Weights[j] > 0 ? far / Weights[j] : .5f);
        }
    }
}

/// <summary>Blurs in two passes, horizontally and vertically.</summary>
public sealed class GaussianBlurRenderer
{
    public const string GaussianBlurShader = "Postprocess/GaussianBlur";

    private readonly PostProcessorCommon _postprocessor;
    private readonly Material _gaussianBlurMaterial;
    private readonly MaterialKeywordWrapper _blurAlphaKeyword;
    private readonly GaussianBlurConstantsCalculator _blurConstantsCalculator;

    /// <param name="holdsLight">Whether the textures hold square roots of light instead of colours, so that bright points keep their weight.</param>
    public GaussianBlurRenderer(PostProcessorCommon postprocessor, GaussianBlurSampleCount sampleCount, bool holdsLight = false)
    {
        _postprocessor = postprocessor;
        _gaussianBlurMaterial = postprocessor.CreateMaterial(GaussianBlurShader, isRenderToBackbuffer: false);
        if (Enum.IsDefined(sampleCount)) _gaussianBlurMaterial.SetKeyword($"TAP_COUNT_{(int)sampleCount}", true);
        _gaussianBlurMaterial.SetKeyword("HOLDS_LIGHT", holdsLight);
        _blurAlphaKeyword = new(_gaussianBlurMaterial, "BLUR_ALPHA", defaultValue: false);
        _blurConstantsCalculator = new((int)sampleCount);
    }

    /// <summary>False after the chain was cleaned up; it then needs a new renderer.</summary>
    public bool Exists => _gaussianBlurMaterial.Exists();

    /// <param name="colorBoost">Factor on the brightness of the source.</param>
    public void ApplyBlur(RenderTarget sourceTex, RenderTarget tempTex, RenderTarget destTex, float radius, float colorBoost, bool blurAlpha)
    {
        _blurAlphaKeyword.Enabled = blurAlpha;
        _blurConstantsCalculator.Evaluate(radius);
        var values = _gaussianBlurMaterial.Values;
        values.Set(Snid.ColorBoost, colorBoost);
        values.Set(Snid.BlurOffsets, _blurConstantsCalculator.Offsets);
        values.Set(Snid.BlurWeights, _blurConstantsCalculator.Weights);

        values.Set(Snid.TexelSizeAndDir, new Vector4(1f / sourceTex.Width, 0, 0, 0));
        _postprocessor.Blit(tempTex, sourceTex, _gaussianBlurMaterial, TextureFilter.Bilinear);
        values.Set(Snid.TexelSizeAndDir, new Vector4(0, 1f / tempTex.Height, 0, 0));
        _postprocessor.Blit(destTex, tempTex, _gaussianBlurMaterial, TextureFilter.Bilinear);
    }
}
