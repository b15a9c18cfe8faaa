/*
 * Opens as ComingTemplate's placeholder page, titled "Club Leaderboard Screen".
 */
using Vantra;

namespace QVX.UI;

public sealed class ClubLeaderboardScreen : BaseScreen<ClubLeaderboardScreen>
{
    [Address("Screens/ClubLeaderboardScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new ClubLeaderboardScreen());
}
