using QVX.Race;
using QVX.SerializationData.Items;

namespace QVX;

/// <summary>What a reward of a race was given for.</summary>
public enum RewardType { None, Base, Locked, CampaignClassComplete, CampaignChapterComplete, DivisionScore }

/// <param name="Race">The outcome and the race's statistics.</param>
/// <param name="Rewards">Empty for a race that gives none.</param>
/// <param name="DurabilitySpent">How much of its condition the car has lost, in per cent.</param>
public sealed record RaceOutcome(RaceEndEssentials Race, IReadOnlyDictionary<RewardType, ItemArray> Rewards, int DurabilitySpent)
{
    /// <summary>Whether the player rolled before the green light. Their time is then meaningless.</summary>
    public bool IsFalseStart { get; init; }

    /// <summary>Whether the back end knows of the race; false when it could not be reached.</summary>
    public bool IsReported { get; init; } = true;

    /// <summary>Whether the duel was cancelled, without a winner and without payment.</summary>
    public bool IsCalledOff { get; init; }
}

/// <summary>Shows the end of a race. The race scene hands over to it once both cars have finished.</summary>
public interface IRaceEndScreens
{
    /// <summary>Called when a race begins. Creates what the end of the race needs, so that nothing has to load at the finish.</summary>
    void Prepare();

    /// <summary>Shows whether the race was won, over the running scene. Completes when the animation has ended.</summary>
    /// <param name="isWin">Null when there is no winner.</param>
    /// <param name="settled">Completes when the result can be shown. The outcome stays visible until then.</param>
    Task ShowOutcome(bool? isWin, bool isAlone, Task settled);
    Task ShowResult(RaceOutcome outcome);
}

/// <summary>Does nothing. The default until the screens are registered.</summary>
public sealed class NoRaceEndScreens : IRaceEndScreens
{
    public void Prepare() { }
    public Task ShowOutcome(bool? isWin, bool isAlone, Task settled) => Task.CompletedTask;
    public Task ShowResult(RaceOutcome outcome) => Task.CompletedTask;
}

public static partial class Services
{
    public static IRaceEndScreens RaceEnd => GetOrCreate<IRaceEndScreens, NoRaceEndScreens>();
}
