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

/// <summary>Right after the campaign race was won.</summary>
public sealed class CampaignCompletionRequirement : TutorialRequirement
{
    [Authored] public required string CampaignRaceName { get; init; }

    public override bool Check() => Services.Player.Context is { } player
        && player.GameBalance.GetLatestPassedRace(player.PlayerState.CampaignProgress)?.Name == CampaignRaceName;
}
