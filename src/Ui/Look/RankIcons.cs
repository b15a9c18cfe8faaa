using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Medals of the ranked seasons in their rank's colour, and a cup for players who have just reached the rank.</summary>
internal static class RankIcons
{
    [Address("Icons/Ranks/Rookie")] private static Sprite Rookie => Medal("Rookie", 0);
    [Address("Icons/Ranks/RookieUp")] private static Sprite RookieUp => Cup("RookieUp", 0);
    [Address("Icons/Ranks/Advanced")] private static Sprite Advanced => Medal("Advanced", 1);
    [Address("Icons/Ranks/AdvancedUp")] private static Sprite AdvancedUp => Cup("AdvancedUp", 1);
    [Address("Icons/Ranks/Elite")] private static Sprite Elite => Medal("Elite", 2);
    [Address("Icons/Ranks/EliteUp")] private static Sprite EliteUp => Cup("EliteUp", 2);
    [Address("Icons/Ranks/Expert")] private static Sprite Expert => Medal("Expert", 3);
    [Address("Icons/Ranks/ExpertUp")] private static Sprite ExpertUp => Cup("ExpertUp", 3);
    [Address("Icons/Ranks/Hero")] private static Sprite Hero => Medal("Hero", 4);
    [Address("Icons/Ranks/HeroUp")] private static Sprite HeroUp => Cup("HeroUp", 4);

    private static NamedSprite Medal(string name, int rank) => new(name, Icon.Rank) { Tint = TierColors.Division(rank) };
    private static NamedSprite Cup(string name, int rank) => new(name, Icon.Trophy) { Tint = TierColors.Division(rank) };
}
