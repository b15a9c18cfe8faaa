using QVX.Race;
using QVX.SerializationData.Items;

namespace QVX;

/// <summary>What a reward of a race was given for.</summary>
public enum RewardType { None, Base, Locked, CampaignClassComplete, CampaignChapterComplete, DivisionScore }

/// <param name="Race">The outcome and everything that was driven.</param>
/// <param name="Rewards">Empty for a race that gives none.</param>
/// <param name="DurabilitySpent">Per cent of its condition that the car has lost.</param>
public sealed record RaceOutcome(RaceEndEssentials Race, IReadOnlyDictionary<RewardType, ItemArray> Rewards, int DurabilitySpent)
{
    /// <summary>The player rolled before the green. His time means nothing.</summary>
    public bool IsFalseStart { get; init; }

    /// <summary>Off when the back end could not be told of it.</summary>
    public bool IsCounted { get; init; } = true;

    /// <summary>Nobody has won the duel, and nobody has paid for it.</summary>
    public bool IsCalledOff { get; init; }
}

/// <summary>What the race scene hands over to when the cars are home.</summary>
public interface IRaceEnd
{
    /// <summary>A race begins: what its end needs is made now, so that the finish waits for nothing.</summary>
    void Prepare();

    /// <summary>Won or lost, over the running scene. Completes when it has been seen.</summary>
    /// <param name="isWin">Null when nobody has won.</param>
    Task ShowOutcome(bool? isWin, bool isAlone);
    Task ShowResult(RaceOutcome outcome);
}

/// <summary>Until the screens are there.</summary>
public sealed class NoRaceEnd : IRaceEnd
{
    public void Prepare() { }
    public Task ShowOutcome(bool? isWin, bool isAlone) => Task.CompletedTask;
    public Task ShowResult(RaceOutcome outcome) => Task.CompletedTask;
}

public static partial class Services
{
    public static IRaceEnd RaceEnd => GetOrTwin<IRaceEnd, NoRaceEnd>();
}
