/*
 * Offers at its address a template that ComingTemplate makes from a new leaderboard screen.
 */
using Vantra;

namespace QVX.UI;

public sealed class PvpDuelsLeaderboardScreen : BaseScreen<PvpDuelsLeaderboardScreen>
{
    [Address("Screens/PvpDuelsLeaderboardScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new PvpDuelsLeaderboardScreen());
}
