/*
 * Holds ready-made icons as static instances, one path each, shared by whatever draws them. The
 * constructor only keeps the path's text; it is parsed and turned into an image when a thread
 * first draws the icon at a given size and line width, so a mistake in a path shows then and not
 * at start-up. No shape here has a fill or a colour of its own, so each becomes a mask in the
 * caller's tint or else the painter's ink, and a closed path, such as the body of Lock, stays
 * hollow.
 */
namespace Vantra.Ui;

/// <summary>The general icons of an interface: straight lines and arcs on a grid of 24, 1.8 wide. A game adds its own in the same way.</summary>
public sealed partial class Icon
{
    /// <summary>
    /// In a path, further points after M are joined by lines: Back runs from 15, 4.5 to 7.5, 12 and
    /// then by 7.5, 7.5 to 15, 19.5. Circles are made of two half arcs, as in User, since an SVG
    /// arc that ends where it starts draws nothing. The h.01 in Info and Target is a line of almost
    /// no length, which round caps turn into a dot as wide as the stroke.
    /// </summary>
    public static readonly Icon
        Back = new("back", "M15 4.5 7.5 12l7.5 7.5"),
        Home = new("home", "M3.5 11 12 3.8l8.5 7.2M6 9.5V20h12V9.5M10 20v-5.5h4V20"),
        Settings = new("settings", "M12 9a3 3 0 1 0 0 6 3 3 0 0 0 0-6zM10.3 3.5h3.4l.5 2.5 1.9 1.1 2.4-.8 1.7 2.9-1.9 1.7v2.2l1.9 1.7-1.7 2.9-2.4-.8-1.9 1.1-.5 2.5h-3.4L9.8 18l-1.9-1.1-2.4.8-1.7-2.9 1.9-1.7v-2.2L3.8 9.2l1.7-2.9 2.4.8L9.8 6z"),
        Shop = new("shop", "M5 8.5h14l-1 11.5H6zM8.8 8.5V7a3.2 3.2 0 0 1 6.4 0v1.5"),
        User = new("user", "M16 8a4 4 0 1 1-8 0 4 4 0 0 1 8 0zM4.5 20.5c.8-4 3.7-6 7.5-6s6.7 2 7.5 6"),
        Lock = new("lock", "M6 11h12v9.5H6zM8.5 11V8a3.5 3.5 0 0 1 7 0v3M12 14.5v2.5"),
        Check = new("check", "M4.5 12.5l5 5L19.5 7"),
        Cross = new("cross", "M6 6l12 12M18 6 6 18"),
        Plus = new("plus", "M12 5v14M5 12h14"),
        Minus = new("minus", "M5 12h14"),
        Search = new("search", "M17 10.5a6.5 6.5 0 1 1-13 0 6.5 6.5 0 0 1 13 0zM15.5 15.5 20.5 20.5"),
        Info = new("info", "M20.5 12a8.5 8.5 0 1 1-17 0 8.5 8.5 0 0 1 17 0zM12 11v5.5M12 7.5h.01"),
        Globe = new("globe", "M20.5 12a8.5 8.5 0 1 1-17 0 8.5 8.5 0 0 1 17 0zM3.5 12h17M12 3.5c5 5 5 12 0 17-5-5-5-12 0-17z"),
        Copy = new("copy", "M8.5 8.5h11v11h-11zM15.5 8.5v-4h-11v11h4"),
        Sound = new("sound", "M4 9.5h3.5L12 5.5v13l-4.5-4H4zM15.5 9a4.5 4.5 0 0 1 0 6M18 6.5a8 8 0 0 1 0 11"),
        Clock = new("clock", "M20.5 12a8.5 8.5 0 1 1-17 0 8.5 8.5 0 0 1 17 0zM12 7v5.2l3.3 2"),
        Skip = new("skip", "M4.5 6l7 6-7 6zM12.5 6l7 6-7 6z"),
        Repeat = new("repeat", "M19.5 12.5a7.5 7.5 0 1 1-2.2-5.8M17.8 3v4.2h-4.2"),
        Chat = new("chat", "M4 5h16v11.5H10.5L6 20v-3.5H4z"),
        Flag = new("flag", "M6 21V4h13l-2.8 4.7L19 13.5H6"),
        Gift = new("gift", "M4.5 11h15v9.5h-15zM3.5 7.5h17V11h-17zM12 7.5v13M12 7.5C9 7.5 7.5 6.5 7.5 5S10.5 3 12 7.5C13.5 3 16.5 3.5 16.5 5S15 7.5 12 7.5z"),
        Trophy = new("trophy", "M8 4h8v6a4 4 0 0 1-8 0zM8 6H4.5c0 2.9 1.3 4.5 3.7 4.9M16 6h3.5c0 2.9-1.3 4.5-3.7 4.9M12 14v3.5M8.5 20.5h7M9.5 17.5h5"),
        Medal = new("medal", "M18 14.5a6 6 0 1 1-12 0 6 6 0 0 1 12 0zM8.5 9.5 6 3.5h4L12 8l2-4.5h4l-2.5 6M12 12v5"),
        Target = new("target", "M20.5 12a8.5 8.5 0 1 1-17 0 8.5 8.5 0 0 1 17 0zM16 12a4 4 0 1 1-8 0 4 4 0 0 1 8 0zM12 12h.01"),
        Box = new("box", "M4 8l8-4.5L20 8v8.5L12 21l-8-4.5zM4 8l8 4.5L20 8M12 12.5V21"),
        Swap = new("swap", "M4 8.5h15L15.5 5M20 15.5H5L8.5 19"),
        Bolt = new("bolt", "M13.5 3 5.5 13.5h5.5L10.5 21l8-10.5H13z"),
        Forward = new("forward", "M9 4.5 16.5 12 9 19.5"),
        Down = new("down", "M4.5 9 12 16.5 19.5 9"),
        Up = new("up", "M4.5 15 12 7.5 19.5 15"),
        PadCircle = new("pad circle", "M19.5 12a7.5 7.5 0 1 1-15 0 7.5 7.5 0 0 1 15 0z"),
        PadSquare = new("pad square", "M5 5h14v14H5z"),
        PadTriangle = new("pad triangle", "M12 4 20.5 19h-17z");
}
