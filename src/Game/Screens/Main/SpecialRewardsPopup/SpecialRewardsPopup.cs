/*
 * Opens as ComingTemplate's placeholder page, titled "Special Rewards Popup".
 */
using Vantra;

namespace QVX.UI;

public sealed class SpecialRewardsPopup : BaseScreen<SpecialRewardsPopup>
{
    [Address("Screens/SpecialRewardsPopup")]
    private static SceneObject Template() => ComingTemplate.Make(new SpecialRewardsPopup());
}
