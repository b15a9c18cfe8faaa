using Silk.NET.OpenGL;

namespace Vantra;

public enum CullMode { Off, Front, Back }

/// <summary>The numbers are what a material's <c>_SrcAlphaBlend</c> and <c>_DstAlphaBlend</c> hold.</summary>
public enum BlendFactor { Zero, One, SrcAlpha, OneMinusSrcAlpha, OneMinusSrcColor, DstColor }

/// <summary>How a shader's pixels are combined with those already there; set by pragmas in its file.</summary>
internal record struct RenderState()
{
    public CullMode Cull = CullMode.Back;
    public bool DepthTest = true;
    public bool DepthWrite = true;
    public bool Blends;
    public BlendFactor Source = BlendFactor.One, Target = BlendFactor.Zero;

    /// <summary>Transparent surfaces do not change the target's alpha, which carries data.</summary>
    public BlendFactor SourceAlpha = BlendFactor.Zero, TargetAlpha = BlendFactor.One;

    internal static BlendingFactor ToGl(BlendFactor factor) => factor switch
    {
        BlendFactor.Zero => BlendingFactor.Zero,
        BlendFactor.One => BlendingFactor.One,
        BlendFactor.SrcAlpha => BlendingFactor.SrcAlpha,
        BlendFactor.OneMinusSrcAlpha => BlendingFactor.OneMinusSrcAlpha,
        BlendFactor.OneMinusSrcColor => BlendingFactor.OneMinusSrcColor,
        BlendFactor.DstColor => BlendingFactor.DstColor,
        _ => throw new ArgumentOutOfRangeException(nameof(factor), factor, "Unknown blend factor."),
    };
}
