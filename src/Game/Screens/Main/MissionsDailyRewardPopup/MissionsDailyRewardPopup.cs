/*
 * Opens as ComingTemplate's placeholder page, titled "Missions Daily Reward Popup".
 */
using Vantra;

namespace QVX.UI;

public sealed class MissionsDailyRewardPopup : BaseScreen<MissionsDailyRewardPopup>
{
    [Address("Screens/MissionsDailyRewardPopup")]
    private static SceneObject Template() => ComingTemplate.Make(new MissionsDailyRewardPopup());
}
