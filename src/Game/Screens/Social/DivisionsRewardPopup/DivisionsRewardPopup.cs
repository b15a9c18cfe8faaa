/*
 * Opens as ComingTemplate's placeholder page, titled "Divisions Reward Popup".
 */
using Vantra;

namespace QVX.UI;

public sealed class DivisionsRewardPopup : BaseScreen<DivisionsRewardPopup>
{
    [Address("Screens/DivisionsRewardPopup")]
    private static SceneObject Template() => ComingTemplate.Make(new DivisionsRewardPopup());
}
