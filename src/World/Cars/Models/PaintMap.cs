using System.Numerics;

namespace QVX.Presentation.Models;

/// <summary>
/// Layout of the car's one paint map: left flank, top with nose and tail, right flank side by side, the car's
/// length along v. Nothing overlaps; loose pieces take the free corners beside nose and tail.
/// </summary>
internal sealed class PaintMap
{
    private const float Ends = .95f;
    private const int CellsPerCorner = 8;

    private readonly float _halfWidth, _length, _tail, _total;
    private int _cells;

    public PaintMap(BodyForm form, Skin skin)
    {
        foreach (var point in skin.Points) _halfWidth = Math.Max(_halfWidth, point.Position.X);
        _tail = (float)form.TailEnd;
        _length = (float)form.NoseEnd - _tail;
        _total = _length + 2 * Ends;
    }

    public Vector2 Place(Chart chart, Vector3 p)
    {
        var across = .5f + .245f * p.X / _halfWidth;
        var along = (Ends + p.Z - _tail) / _total;
        return chart switch
        {
            Chart.Nose => new(across, (Ends + _length + .95f * (1 - p.Y)) / _total),
            Chart.Tail => new(across, (Ends - .8f * (1.15f - p.Y)) / _total),
            Chart.Flank => new(.995f - .23f * (p.Y - .08f) / 1.1f, along),
            _ => new(across, along),
        };
    }

    /// <summary>Reserves a free rectangle for one loose piece of the right half. Its copy on the left half uses the opposite corner.</summary>
    public (Vector2 Min, Vector2 Max) ReserveCell()
    {
        var cell = _cells++ % (2 * CellsPerCorner);
        var height = Ends / _total / CellsPerCorner;
        var v = cell % CellsPerCorner * height + (cell < CellsPerCorner ? 0 : 1 - Ends / _total);
        return (new(.755f, v + .003f), new(.995f, v + height - .003f));
    }
}
