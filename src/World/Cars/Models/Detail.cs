namespace QVX.Presentation.Models;

/// <summary>How far surfaces may move, in metres, so that a car is drawn with fewer triangles. On paint, which mirrors lamps, far less shows.</summary>
internal readonly record struct Detail(double PaintMoves, double TrimMoves)
{
    /// <summary>Every point stays.</summary>
    public static readonly Detail Whole = default;

    public static readonly Detail Fine = new(.0002, .001);

    /// <summary>For machines on which triangles count more than the last glint.</summary>
    public static readonly Detail Coarse = new(.0003, .003);
}
