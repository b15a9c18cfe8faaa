namespace QVX.Presentation.Models;

/// <summary>How far surfaces may move, in metres, when triangles are removed. The limit for paint is much lower, because it reflects lamps.</summary>
internal readonly record struct Detail(double PaintMoves, double TrimMoves)
{
    /// <summary>Keeps every vertex.</summary>
    public static readonly Detail Full = default;

    public static readonly Detail Fine = new(.0002, .001);

    /// <summary>For slow machines, on which fewer triangles matter more than precise reflections.</summary>
    public static readonly Detail Coarse = new(.0003, .003);
}
