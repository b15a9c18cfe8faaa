using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>What ranks show until they have drawings of their own.</summary>
internal static class CityIcons
{
    [Address("Icons/Ranks/Rookie")] private static Sprite Rookie => Icon.Medal;
    [Address("Icons/Ranks/RookieUp")] private static Sprite RookieUp => Icon.Trophy;
    [Address("Icons/Ranks/Advanced")] private static Sprite Advanced => Icon.Medal;
    [Address("Icons/Ranks/AdvancedUp")] private static Sprite AdvancedUp => Icon.Trophy;
    [Address("Icons/Ranks/Elite")] private static Sprite Elite => Icon.Medal;
    [Address("Icons/Ranks/EliteUp")] private static Sprite EliteUp => Icon.Trophy;
    [Address("Icons/Ranks/Expert")] private static Sprite Expert => Icon.Medal;
    [Address("Icons/Ranks/ExpertUp")] private static Sprite ExpertUp => Icon.Trophy;
    [Address("Icons/Ranks/Hero")] private static Sprite Hero => Icon.Medal;
    [Address("Icons/Ranks/HeroUp")] private static Sprite HeroUp => Icon.Trophy;
}
