/*
 * Opens as ComingTemplate's placeholder page, titled "Campaign Races Screen".
 */
using Vantra;

namespace QVX.UI;

public sealed class CampaignRacesScreen : BaseScreen<CampaignRacesScreen>
{
    [Address("Screens/CampaignRacesScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new CampaignRacesScreen());
}
