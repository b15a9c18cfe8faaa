using QVX.Cloud.Shared.Extensions;
using QVX.UI;
using Vantra;

namespace QVX.Tutorial.Requirements;

/// <summary>Requires that the player's next campaign race is a given one: the race selected on the races screen, or else the current one.</summary>
public sealed class CampaignRaceRequirement : TutorialRequirement
{
    [Authored] public required string CampaignRaceName { get; init; }

    public override bool Check()
    {
        if (Services.User.GameContext is not { } player
            || player.GameBalance.GetCurrentCampaignRace(player.PlayerState.CampaignProgress) is not { } current) return false;
        var chosen = Screens.IsInStack<CampaignRacesScreen>() ? CampaignRacesScreen.GetPresenter().Model.CurrentlySelectedRace : null;
        return (chosen ?? current).Name == CampaignRaceName;
    }
}
