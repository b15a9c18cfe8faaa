using Silk.NET.OpenGL;

namespace Vantra;

/// <summary>What one draw asked of the device. A clear is one without a shader; it reads nothing.</summary>
/// <param name="Program">The device's number of the program that ran.</param>
/// <param name="Target">Null is the screen.</param>
/// <param name="Textures">All that it could read.</param>
/// <param name="Pixels">Those that were not hidden by what was there; one with several samples counts once.</param>
/// <param name="Blends">It also reads the colour that was there.</param>
public readonly record struct DrawCost(
    string? Shader, int Program, RenderTarget? Target, Texture[] Textures, long Triangles, long Pixels, bool Blends, bool TestsDepth, bool WritesDepth);

/// <summary>Notes each draw of a device. Waits for every one of them.</summary>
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
