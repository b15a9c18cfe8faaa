using System.Numerics;

namespace Vantra.Ui;

/// <summary>One side of a <see cref="LineChart"/>.</summary>
/// <param name="Step">Between two numbers, which begin one step above the start.</param>
public readonly record struct ChartAxis(float Start, float End, float Step, string Unit = "");

public enum ChartLook
{
    Plain,

    /// <summary>The one that is being set.</summary>
    Chosen,

    /// <summary>What cannot be reached.</summary>
    Faint,

    /// <summary>What can.</summary>
    Strong,
}

/// <summary>Straight pieces from point to point, in the units of the axes.</summary>
public sealed record ChartLine(IReadOnlyList<Vector2> Points, ChartLook Look = ChartLook.Plain);

/// <param name="PointsAtAxes">Dotted lines lead to its numbers.</param>
public readonly record struct ChartDot(Vector2 At, bool IsChosen = false, bool PointsAtAxes = false);

/// <summary>A height that is not to be passed, with its own number.</summary>
public sealed record ChartLimit(float At, string Text);
