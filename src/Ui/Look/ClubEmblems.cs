using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The emblems for clubs: a coloured shield with a darker right half and a dark symbol.</summary>
internal static class ClubEmblems
{
    private const string Shield = "M12 1.6l9 3.2v6.5c0 5.6-3.6 9.2-9 11.1-5.4-1.9-9-5.5-9-11.1V4.8z", Shade = "M13.9 2.3L21 4.8v6.5c0 5.6-3.6 9.2-9 11.1-.7-.2-1.3-.5-1.95-.8z";

    [Address("Icons/Clubs/cat")]
    private static Icon Cat => Emblem("cat", "#B79CFF", "#9580D0",
        new IconShape("M7 5.8l3.2 2.5h3.6L17 5.8v6.6c0 2.8-2.2 4.8-5 4.8s-5-2-5-4.8z", Fill: Style.Ink),
        new IconShape("M9.2 11.2l1.9 1M14.8 11.2l-1.9 1", Stroke: Color.Parse("#B79CFF"), Width: 1.3f));

    [Address("Icons/Clubs/crown")]
    private static Icon Crown => Emblem("crown", "#FFC845", "#CEA33B",
        new IconShape("M6.5 7.4l3 3.4L12 5.8l2.5 5 3-3.4-1.1 8.8H7.6z", Fill: Style.Ink));

    [Address("Icons/Clubs/midnight")]
    private static Icon Midnight => Emblem("midnight", "#8FA8FF", "#7589D0",
        new IconShape("M11.43 5.7A5.9 5.9 0 1 0 17.12 13.67 4.9 4.9 0 0 1 11.43 5.7z", Fill: Style.Ink));

    [Address("Icons/Clubs/bolt")]
    private static Icon Bolt => Emblem("bolt", "#6FE3E1", "#5BB8B8",
        new IconShape("M13.9 5.2 7.4 12.6h3.7l-1 5.6 6.5-7.6h-3.7z", Fill: Style.Ink));

    [Address("Icons/Clubs/overtake")]
    private static Icon Overtake => Emblem("overtake", "#FF7A45", "#CE643B",
        new IconShape("M7.4 11.2 12 6.6l4.6 4.6M7.4 16.2 12 11.6l4.6 4.6", Stroke: Style.Ink, Width: 2.3f));

    [Address("Icons/Clubs/piston")]
    private static Icon Piston => Emblem("piston", "#B9C6D6", "#96A1AF",
        new IconShape("M7.6 5.8h8.8v5.4H7.6z", Fill: Style.Ink),
        new IconShape("M8.1 8h7.8", Stroke: Color.Parse("#B9C6D6"), Width: 1f),
        new IconShape("M12 11.2v2.6M14 15.8a2 2 0 1 1-4 0 2 2 0 0 1 4 0z", Stroke: Style.Ink, Width: 1.8f));

    [Address("Icons/Clubs/wheel")]
    private static Icon Wheel => Emblem("wheel", "#4DE39A", "#40B87F",
        new IconShape("M17.3 11.4a5.3 5.3 0 1 1-10.6 0 5.3 5.3 0 0 1 10.6 0z", Stroke: Style.Ink, Width: 2.1f),
        new IconShape("M12 11.4V6.6M12 11.4l4.5-1.5M12 11.4l2.8 3.9M12 11.4l-2.8 3.9M12 11.4l-4.5-1.5", Stroke: Style.Ink, Width: 1.4f));

    [Address("Icons/Clubs/chequers")]
    private static Icon Chequers => Emblem("chequers", "#F5F8FB", "#C6C9CD",
        new IconShape("M8.2 6h3.2l-.64 3.2h-3.2zM14.6 6h3.2l-.64 3.2h-3.2zM10.76 9.2h3.2l-.64 3.2h-3.2zM6.92 12.4h3.2l-.64 3.2h-3.2zM13.32 12.4h3.2l-.64 3.2h-3.2z", Fill: Style.Ink));

    [Address("Icons/Clubs/star")]
    private static Icon Star => Emblem("star", "#FF6B5E", "#CE584F",
        new IconShape("M12 5l1.9 4.2 4.6.5-3.4 3.1.9 4.5-4-2.3-4 2.3.9-4.5-3.4-3.1 4.6-.5z", Fill: Style.Ink));

    [Address("Icons/Clubs/long_road")]
    private static Icon LongRoad => Emblem("long_road", "#D9966A", "#B07B59",
        new IconShape("M10.7 5.8h2.6l3.7 11H7z", Fill: Style.Ink),
        new IconShape("M12 7.4v1.1M12 10.2v1.6M12 13.6v2.2", Stroke: Color.Parse("#D9966A"), Width: 1.2f));

    [Address("Icons/Clubs/start_lights")]
    private static Icon StartLights => Emblem("start_lights", "#FFE3A3", "#CEB886",
        new IconShape("M11.3 7.2a1.7 1.7 0 1 1-3.4 0 1.7 1.7 0 0 1 3.4 0zM16.1 7.2a1.7 1.7 0 1 1-3.4 0 1.7 1.7 0 0 1 3.4 0zM11.3 11.4a1.7 1.7 0 1 1-3.4 0 1.7 1.7 0 0 1 3.4 0zM16.1 11.4a1.7 1.7 0 1 1-3.4 0 1.7 1.7 0 0 1 3.4 0z", Fill: Style.Ink),
        new IconShape("M11 15.6a1.4 1.4 0 1 1-2.8 0 1.4 1.4 0 0 1 2.8 0zM15.8 15.6a1.4 1.4 0 1 1-2.8 0 1.4 1.4 0 0 1 2.8 0z", Stroke: Style.Ink, Width: 1.1f));

    [Address("Icons/Clubs/slipstream")]
    private static Icon Slipstream => Emblem("slipstream", "#5BA7FF", "#4B88D0",
        new IconShape("M10.1 6.1h7.6l-.5 2.5H9.6zM6.9 10.1h8.6l-.5 2.5H6.4zM9.1 14.1h6.2l-.5 2.5H8.6z", Fill: Style.Ink));

    private static Icon Emblem(string name, string color, string shade, params ReadOnlySpan<IconShape> drawing) =>
        new(name, [new(Shield, Fill: Color.Parse(color)), new(Shade, Fill: Color.Parse(shade)), .. drawing]);
}
