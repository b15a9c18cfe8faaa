using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>What ladders and clubs show until they have drawings of their own.</summary>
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

    [Address("Icons/Clubs/cat")] private static Sprite Cat => Icon.Medal;
    [Address("Icons/Clubs/crown")] private static Sprite Crown => Icon.Trophy;
    [Address("Icons/Clubs/midnight")] private static Sprite Midnight => Icon.Clock;
    [Address("Icons/Clubs/bolt")] private static Sprite Bolt => Icon.Nitro;
    [Address("Icons/Clubs/overtake")] private static Sprite Overtake => Icon.Swap;
    [Address("Icons/Clubs/piston")] private static Sprite Piston => Icon.Engine;
    [Address("Icons/Clubs/wheel")] private static Sprite Wheel => Icon.Tyre;
    [Address("Icons/Clubs/chequers")] private static Sprite Chequers => Icon.Flag;
    [Address("Icons/Clubs/star")] private static Sprite Star => Icon.Medal;
    [Address("Icons/Clubs/long_road")] private static Sprite LongRoad => Icon.Shift;
    [Address("Icons/Clubs/start_lights")] private static Sprite StartLights => Icon.Target;
    [Address("Icons/Clubs/slipstream")] private static Sprite Slipstream => Icon.Traction;
}
