using QVX.SerializationData.Balance.Impl.Divisions;

namespace QVX.UI;

/// <summary>The part of a change of points that falls on one level.</summary>
public sealed class DivisionsUpdateLevelStepModel
{
    private const int MostSteps = 100;

    /// <summary>In seconds.</summary>
    public float Duration { get; private init; }
    public required SubdivisionUpdateNameStepModel NameStepModel { get; init; }
    public required SubdivisionUpdateIconStepModel IconStepModel { get; init; }
    public required SubdivisionUpdateScoreStepModel ScoreStepModel { get; init; }
    public required SubdivisionUpdateProgressStepModel ProgressStepModel { get; init; }

    /// <summary>Returns all steps of a change, from the points before it to those after it.</summary>
    /// <param name="speed">Points per second.</param>
    /// <param name="getSubdivision">Returns the level for a number of points. If the ladder has a gap, the steps end on the last level.</param>
    public static Queue<DivisionsUpdateLevelStepModel> Build(int score, int change, float speed, Func<int, SubdivisionBalance?> getSubdivision)
    {
        var steps = new Queue<DivisionsUpdateLevelStepModel>();
        if (getSubdivision(score) is not { } last) return steps;
        var (value, remaining, isRising) = (score - change, change, change > 0);
        SubdivisionBalance? before = null;
        while (steps.Count < MostSteps && getSubdivision(value) is { } subdivision)
        {
            var end = subdivision == last ? score : isRising ? subdivision.MaxPoints : subdivision.MinPoints;
            Add(subdivision, value, end, remaining);
            if (subdivision == last) return steps;
            // The border between two levels takes one point.
            remaining += value - end - (isRising ? 1 : -1);
            value = end + (isRising ? 1 : -1);
            before = subdivision;
        }
        Add(last, score, score, 0);
        return steps;

        void Add(SubdivisionBalance subdivision, int from, int to, int left) => steps.Enqueue(new()
        {
            Duration = Math.Abs(to - from) / speed,
            NameStepModel = new(before ?? subdivision, subdivision),
            IconStepModel = new(before ?? subdivision, subdivision, IsPromotion: isRising && before is not null),
            ScoreStepModel = new(left, new SubdivisionScoreModel().Set(from, subdivision), new SubdivisionScoreModel().Set(to, subdivision)),
            ProgressStepModel = new(subdivision, from, to),
        });
    }
}
