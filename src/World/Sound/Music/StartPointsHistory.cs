namespace QVX.Sound;

/// <summary>Returns all start points of a piece in turn, in a new random order each time.</summary>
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

    /// <summary>The first one of a round is never the last one of the previous round, unless there is only one.</summary>
    private void Shuffle()
    {
        var points = _lastStartPoints;
        var last = points[^1];
        Random.Shared.Shuffle(points);
        if (points.Length > 1 && points[0] == last) (points[0], points[1]) = (points[1], points[0]);
    }
}
