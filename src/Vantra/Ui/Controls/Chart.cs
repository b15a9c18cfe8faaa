using System.Numerics;

namespace Vantra.Ui;

/// <summary>One axis of a <see cref="LineChart"/>.</summary>
/// <param name="Step">Distance between two numbers, which begin one step above the start.</param>
public readonly record struct ChartAxis(float Start, float End, float Step, string Unit = "");

public enum ChartLook
{
    Plain,

    /// <summary>The line that is being edited.</summary>
    Chosen,

    /// <summary>A range that cannot be reached.</summary>
    Faint,

    /// <summary>A range that can be reached.</summary>
    Strong,
}

/// <summary>Straight segments from point to point, in the units of the axes.</summary>
public sealed record ChartLine(IReadOnlyList<Vector2> Points, ChartLook Look = ChartLook.Plain);

/// <param name="PointsAtAxes">Whether dotted lines connect it to its values on the axes.</param>
public readonly record struct ChartDot(Vector2 At, bool IsChosen = false, bool PointsAtAxes = false);

/// <summary>A horizontal limit, with its value as a text.</summary>
public sealed record ChartLimit(float At, string Text);
