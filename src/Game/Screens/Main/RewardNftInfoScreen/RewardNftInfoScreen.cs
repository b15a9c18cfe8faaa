/*
 * Opens as ComingTemplate's placeholder page, titled "Reward Nft Info Screen".
 */
using Vantra;

namespace QVX.UI;

public sealed class RewardNftInfoScreen : BaseScreen<RewardNftInfoScreen>
{
    [Address("Screens/RewardNftInfoScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new RewardNftInfoScreen());
}
