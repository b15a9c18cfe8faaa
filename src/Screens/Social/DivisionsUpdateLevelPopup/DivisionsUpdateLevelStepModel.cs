using QVX.SerializationData.Balance.Impl.Divisions;

namespace QVX.UI;

/// <summary>The part of a change of points that passes on one level.</summary>
/// <param name="Before">The level that it comes from.</param>
/// <param name="FromValueChange">What of the change is still to come when the step begins.</param>
public sealed record DivisionsUpdateLevelStepModel(SubdivisionBalance Before, SubdivisionBalance Subdivision, int FromValue, int ToValue, int FromValueChange, bool IsPromotion)
{
    private const int MostSteps = 100;

    public int ValueDistance => Math.Abs(ToValue - FromValue);
    public int ToValueChange => FromValueChange + FromValue - ToValue;

    /// <summary>All steps of a change, from the points before it to those after it.</summary>
    /// <param name="getSubdivision">The level of so many points. Where the ladder has a gap, the way ends on the last level.</param>
    public static IReadOnlyList<DivisionsUpdateLevelStepModel> Build(int score, int change, Func<int, SubdivisionBalance?> getSubdivision)
    {
        var steps = new List<DivisionsUpdateLevelStepModel>();
        if (getSubdivision(score) is not { } last) return steps;
        var (value, remaining, isRising) = (score - change, change, change > 0);
        SubdivisionBalance? before = null;
        while (steps.Count < MostSteps && getSubdivision(value) is { } subdivision)
        {
            var end = subdivision == last ? score : isRising ? subdivision.MaxPoints : subdivision.MinPoints;
            var step = new DivisionsUpdateLevelStepModel(before ?? subdivision, subdivision, value, end, remaining, IsPromotion: isRising && before is not null);
            steps.Add(step);
            if (subdivision == last) return steps;
            // One point is the border itself.
            remaining = step.ToValueChange - (isRising ? 1 : -1);
            value = end + (isRising ? 1 : -1);
            before = subdivision;
        }
        steps.Add(new(before ?? last, last, score, score, 0, IsPromotion: isRising && before is not null));
        return steps;
    }
}
