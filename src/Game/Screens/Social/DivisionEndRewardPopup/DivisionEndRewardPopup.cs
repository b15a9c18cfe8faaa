/*
 * Opens as ComingTemplate's placeholder page, titled "Division End Reward Popup".
 */
using Vantra;

namespace QVX.UI;

public sealed class DivisionEndRewardPopup : BaseScreen<DivisionEndRewardPopup>
{
    [Address("Screens/DivisionEndRewardPopup")]
    private static SceneObject Template() => ComingTemplate.Make(new DivisionEndRewardPopup());
}
