using Vantra;

namespace QVX.UI;

public sealed class CampaignClassesScreen : BaseScreen<CampaignClassesScreen>
{
    [Address("Screens/CampaignClassesScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new CampaignClassesScreen());
}
