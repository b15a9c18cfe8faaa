using QVX.Cloud.Shared.Extensions;
using Vantra;

namespace QVX.Tutorial.Requirements;

/// <summary>The player is about to drive this race of the campaign.</summary>
public sealed class CampaignRaceRequirement : TutorialRequirement
{
    [Authored] public required string CampaignRaceName { get; init; }

    public override bool Check() => Services.Player.Context is { } player
        && player.GameBalance.GetCurrentCampaignRace(player.PlayerState.CampaignProgress)?.Name == CampaignRaceName;
}
