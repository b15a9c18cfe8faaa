using Silk.NET.OpenGL;

namespace Vantra;

/// <summary>The cost of one draw call. Clearing a target counts as one without a shader.</summary>
/// <param name="Program">OpenGL's number of the program that ran.</param>
/// <param name="Target">Null for the screen.</param>
/// <param name="Textures">All textures that it could read.</param>
/// <param name="Pixels">Number of pixels that were not hidden by earlier ones; one with several samples counts once.</param>
/// <param name="Blends">Whether it also reads the colour that was there.</param>
public readonly record struct DrawCost(
    string? Shader, int Program, RenderTarget? Target, Texture[] Textures, long Triangles, long Pixels, bool Blends, bool TestsDepth, bool WritesDepth);

/// <summary>Records the cost of each draw call, and waits for the device every time.</summary>
internal sealed class DrawCounter(GL gl)
{
    private readonly List<Texture> _bound = [];
    private uint _query;

    public List<DrawCost> Costs { get; } = [];

    public void Bind(Texture texture) => _bound.Add(texture);

    public void Begin()
    {
        _query = gl.GenQuery();
        gl.BeginQuery(QueryTarget.SamplesPassed, _query);
    }

    public long End()
    {
        gl.EndQuery(QueryTarget.SamplesPassed);
        gl.GetQueryObject(_query, QueryObjectParameterName.Result, out long samples);
        gl.DeleteQuery(_query);
        return samples;
    }

    public void End(Shader shader, RenderTarget? target, long triangles)
    {
        var state = shader.State;
        var pixels = End() / (target?.Samples ?? 1);
        var program = gl.GetInteger(GetPName.CurrentProgram);
        Costs.Add(new(shader.Name, program, target, [.. _bound], triangles, pixels, state.Blends, state.DepthTest, state.DepthTest && state.DepthWrite));
        _bound.Clear();
    }

    public void Clear(RenderTarget? target, (int Width, int Height) size, bool depth) =>
        Costs.Add(new(null, 0, target, [], 0, (long)size.Width * size.Height, false, TestsDepth: false, depth));
}
