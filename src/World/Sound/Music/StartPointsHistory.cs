namespace QVX.Sound;

/// <summary>Where a piece has begun before: all of its start points come in turn, shuffled anew each time round.</summary>
public sealed class StartPointsHistory
{
    private readonly int[] _lastStartPoints;
    private int _lastPointIndex;

    public StartPointsHistory(int count)
    {
        _lastStartPoints = [.. Enumerable.Range(0, count)];
        Shuffle();
    }

    public int NextIndex()
    {
        if (_lastPointIndex == _lastStartPoints.Length)
        {
            Shuffle();
            _lastPointIndex = 0;
        }
        return _lastStartPoints[_lastPointIndex++];
    }

    /// <summary>The first of a new round is never the last of the old one, unless there is only one.</summary>
    private void Shuffle()
    {
        var points = _lastStartPoints;
        var last = points[^1];
        Random.Shared.Shuffle(points);
        if (points.Length > 1 && points[0] == last) (points[0], points[1]) = (points[1], points[0]);
    }
}
