using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using Vantra;

namespace QVX.Tutorial.Requirements;

/// <summary>A condition on the object of a tutorial step: without it the step waits for another chance.</summary>
public abstract class TutorialRequirement : Component
{
    public abstract bool Check();
}

/// <summary>Other steps come first.</summary>
public sealed class TutorialPassRequirement : TutorialRequirement
{
    [Authored] public string[] BlockedTutorials { get; init; } = [];

    public override bool Check() => Array.TrueForAll(BlockedTutorials, UITutorialTriggers.IsTutorialCompleted);
}

/// <summary>The campaign race was the last one that was won.</summary>
public sealed class CampaignCompletionRequirement : TutorialRequirement
{
    [Authored] public required string CampaignRaceName { get; init; }

    /// <summary>It may also lie further back: what comes with it is not lost to who races on.</summary>
    [Authored] public bool AndLater { get; init; }

    public override bool Check()
    {
        if (Services.User.GameContext is not { GameBalance: var balance, PlayerState.CampaignProgress: var progress }) return false;
        return AndLater
            ? Array.Find(balance.CampaignRaces, race => race.Name == CampaignRaceName) is { } race && new CampaignRace(race) <= progress.LatestPassedRace
            : balance.GetLatestPassedRace(progress)?.Name == CampaignRaceName;
    }
}
