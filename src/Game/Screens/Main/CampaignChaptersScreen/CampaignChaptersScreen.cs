/*
 * Opens as ComingTemplate's placeholder page, titled "Campaign Chapters Screen".
 */
using Vantra;

namespace QVX.UI;

public sealed class CampaignChaptersScreen : BaseScreen<CampaignChaptersScreen>
{
    [Address("Screens/CampaignChaptersScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new CampaignChaptersScreen());
}
