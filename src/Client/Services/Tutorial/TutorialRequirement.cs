using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using Vantra;

namespace QVX.Tutorial.Requirements;

/// <summary>A condition for a tutorial step, on the same object. While it is not met, the step waits for another trigger.</summary>
public abstract class TutorialRequirement : Component
{
    public abstract bool Check();
}

/// <summary>Requires that other steps are completed.</summary>
public sealed class TutorialPassRequirement : TutorialRequirement
{
    [Authored] public string[] BlockedTutorials { get; init; } = [];

    public override bool Check() => Array.TrueForAll(BlockedTutorials, UITutorialTriggers.IsTutorialCompleted);
}

/// <summary>Requires that a campaign race is the latest one won.</summary>
public sealed class CampaignCompletionRequirement : TutorialRequirement
{
    [Authored] public required string CampaignRaceName { get; init; }

    /// <summary>Whether later progress counts, too, so that players who race on do not miss the step.</summary>
    [Authored] public bool AcceptsLaterRaces { get; init; }

    public override bool Check()
    {
        if (Services.User.GameContext is not { GameBalance: var balance, PlayerState.CampaignProgress: var progress }) return false;
        return AcceptsLaterRaces
            ? Array.Find(balance.CampaignRaces, race => race.Name == CampaignRaceName) is { } race && new CampaignRace(race) <= progress.LatestPassedRace
            : balance.GetLatestPassedRace(progress)?.Name == CampaignRaceName;
    }
}

/// <summary>Requires that the player has not bought a limited offer yet.</summary>
public sealed class OfferRequirement : TutorialRequirement
{
    [Authored] public required string OfferKey { get; init; }

    public override bool Check() => Services.User.GameContext?.PlayerState.ShopState.LimitedPurchases.Contains(OfferKey) == false;
}
