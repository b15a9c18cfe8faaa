namespace Vantra.Ui;

/// <summary>
/// Colours, text styles and control styles by role. A screen names a role (<c>Style.Title</c>, <c>Style.Primary</c>) and
/// never a colour, a size or a font.
/// </summary>
public static class Style
{
    /// <summary>Behind everything.</summary>
    public static readonly Color Night = Color.Parse("#06080C");

    /// <summary>Panels, and text on coloured fills.</summary>
    public static readonly Color Ink = Color.Parse("#0B0E14");
    public static readonly Color Raised = Color.Parse("#151A24");
    public static readonly Color Off = Color.Parse("#1C2330");

    public static readonly Color Text = Color.Parse("#F5F8FB");
    public static readonly Color SecondText = Color.Parse("#B4BFCD");

    /// <summary>Also for disabled text. On the fill of a chosen control, use <see cref="SecondText"/>.</summary>
    public static readonly Color QuietText = Color.Parse("#8A97A9");

    /// <summary>Lines and empty tracks.</summary>
    public static readonly Color Track = Color.White.WithAlpha(.14f);

    /// <summary>The main action, the chosen item, the player themselves, a gain. One lime button per screen.</summary>
    public static readonly Color Go = Color.Parse("#C6FF3D");
    public static readonly Color GoPressed = Color.Parse("#A6DC1C");

    /// <summary>Marks something new.</summary>
    public static readonly Color News = Color.Parse("#FF4F93");
    public static readonly Color Good = Color.Parse("#4DE39A");

    /// <summary>Running timers, an early launch, warnings.</summary>
    public static readonly Color Wait = Color.Parse("#FFB52E");
    public static readonly Color Bad = Color.Parse("#FF5257");
    public static readonly Color BadText = Color.Parse("#FF9396");

    /// <summary>Names of screens, things and people, from the most to the least prominent.</summary>
    public static readonly TextStyle
        Headline = new(68, 850, 75),
        MenuEntry = new(56, 800, 75, .005f, Capitals: true),
        Title = new(48, 800, 75, .005f, Capitals: true),
        CardHeadline = new(46, 850, 75),
        NarrowHeadline = new(42, 850, 75),
        CardName = new(34, 800, 75),
        Tab = new(32, 750, 75),
        TileTitle = new(30, 750, 75),
        RowTitle = new(28, 700, 80),
        MessageText = new(26, 700, 80);

    /// <summary>Numbers. Their digits are equally wide.</summary>
    public static readonly TextStyle
        GreatFigure = new(120, 850, 75),
        Countdown = new(96, 850, 75),
        Figure = new(44, 800, 75),
        Amount = new(40, 800, 75),
        MediumAmount = new(36, 800, 75),
        SmallAmount = new(28, 800, 75),
        TinyAmount = new(24, 800, 75),

        // After a number.
        Unit = new(22, 600, 80);

    /// <summary>On buttons; <see cref="ActionFor"/> chooses by their height.</summary>
    public static readonly TextStyle
        MainAction = new(88, 900, 75, .03f, Capitals: true),
        LargeAction = new(64, 900, 75, .03f, Capitals: true),
        TallAction = new(48, 900, 75, .03f, Capitals: true),
        Action = new(40, 800, 75, .03f, Capitals: true),
        MediumAction = new(34, 800, 75, .03f, Capitals: true),
        SmallAction = new(26, 800, 75, .03f, Capitals: true),
        Tag = new(22, 800, 75, .04f, Capitals: true);

    /// <summary>Sentences, then the labels of numbers and groups.</summary>
    public static readonly TextStyle
        PopupBody = new(28, 450, 88, Line: 1.4f),
        FieldText = new(26, 450, 88),
        Body = new(24, 450, 88, Line: 1.4f),
        Detail = new(22, 500, 80),
        Note = new(20, 500, 80),
        PanelCaption = new(22, 600, 80, .08f, Capitals: true),
        Caption = new(20, 600, 80, .08f, Capitals: true);

    /// <summary>Returns the text style of a button by its height.</summary>
    public static TextStyle ActionFor(float height) => height switch
    {
        >= 140 => MainAction,
        >= 120 => LargeAction,
        >= 96 => TallAction,
        >= 80 => Action,
        >= 64 => MediumAction,
        _ => SmallAction,
    };

    private static readonly BoxStyle PanelFill =
        BoxStyle.Gradient(Color.Parse("#121721").WithAlpha(.92f), Ink.WithAlpha(.92f));

    /// <summary>Also for tiles.</summary>
    public static readonly BoxStyle Panel = PanelFill with
    {
        Radius = 12,
        Edge = 1.5f,
        EdgeTop = White(.15f),
        EdgeBottom = White(.07f),
        Glow = Black(.45f),
        GlowSize = 48,
        GlowDrop = 20,
    };

    public static readonly BoxStyle Popup = BoxStyle.Gradient(Color.Parse("#1A2130"), Color.Parse("#10141D")) with
    {
        Radius = 16,
        Edge = 1.5f,
        EdgeColor = White(.10f),
        Glow = Black(.65f),
        GlowSize = 96,
        GlowDrop = 40,
    };

    public static readonly BoxStyle
        Field = new() { Fill = Ink, Radius = 10, Edge = 1.5f, EdgeColor = White(.12f) },
        FieldInUse = new() { Fill = Ink, Radius = 10, Edge = 2, EdgeColor = White(.22f) };

    /// <summary>Over the blurred screen behind a popup.</summary>
    public static readonly BoxStyle Veil = BoxStyle.Flat(Night.WithAlpha(.45f));

    /// <summary>A capsule for the amounts that the player owns.</summary>
    public static readonly BoxStyle Pill = new()
    {
        Fill = Ink.WithAlpha(.85f), Radius = 24, Edge = 1.5f, EdgeColor = White(.10f),
    };

    private static readonly BoxStyle SlantedBox = new() { Radius = 8, IsSlanted = true };
    private static readonly ControlLook DisabledAction = new(SlantedBox with { Fill = Off }, QuietText);

    /// <summary>The main action: one per screen.</summary>
    public static readonly ControlStyle Primary = new(
        Normal: Lime("#D6FF6B", "#C6FF3D", "#B2EE22", glow: .28f, glowSize: 48),
        Hover: Lime("#E6FF9C", "#D4FF66", "#C2F53A", glow: .46f, glowSize: 64),
        Pressed: new(SlantedBox with { Fill = GoPressed }, Ink) { IsPlain = true },
        Disabled: DisabledAction);

    public static readonly ControlStyle Secondary = new(
        Normal: new(SlantedBox with { Fill = Raised.WithAlpha(.92f), Edge = 2, EdgeColor = White(.16f) }, Text),
        Hover: new(SlantedBox with { Fill = Color.Parse("#232C3B"), Edge = 2, EdgeColor = White(.36f) }, Text),
        Pressed: new(SlantedBox with { Fill = Color.Parse("#0F131B"), Edge = 2, EdgeColor = White(.16f) }, Text),
        Disabled: DisabledAction);

    /// <summary>For actions that sell, leave or delete.</summary>
    public static readonly ControlStyle Danger = new(
        Normal: new(SlantedBox with { Fill = Bad.WithAlpha(.14f), Edge = 2, EdgeColor = Bad }, BadText),
        Hover: new(SlantedBox with { Fill = Bad.WithAlpha(.24f), Edge = 2, EdgeColor = Bad }, BadText),
        Pressed: new(SlantedBox with { Fill = Bad.WithAlpha(.08f), Edge = 2, EdgeColor = Bad }, BadText),
        Disabled: DisabledAction);

    /// <summary>One of several values side by side; the chosen one is white.</summary>
    public static readonly ControlStyle Choice = Secondary with { Chosen = new(SlantedBox with { Fill = Text }, Ink), Text = TileTitle };

    internal static readonly ControlStyle Switch = new(
        Normal: new(SlantedBox with { Fill = Off, Edge = 2, EdgeColor = White(.16f) }, QuietText),
        Hover: new(SlantedBox with { Fill = Off, Edge = 2, EdgeColor = White(.36f) }, SecondText),
        Pressed: new(SlantedBox with { Fill = Raised, Edge = 2, EdgeColor = White(.16f) }, QuietText),
        Disabled: new(SlantedBox with { Fill = Off }, QuietText) { ContentOpacity = .5f })
    {
        Chosen = new(SlantedBox with { Fill = Go, Glow = Go.WithAlpha(.3f), GlowSize = 24 }, Ink),
    };

    internal static readonly ControlStyle TickBox = new(
        Normal: new(new() { Fill = Off, Radius = 8, Edge = 2, EdgeColor = White(.16f) }, QuietText),
        Hover: new(new() { Fill = Off, Radius = 8, Edge = 2, EdgeColor = White(.36f) }, QuietText),
        Pressed: new(new() { Fill = Raised, Radius = 8, Edge = 2, EdgeColor = White(.16f) }, QuietText),
        Disabled: new(new() { Fill = Off, Radius = 8 }, QuietText) { ContentOpacity = .5f })
    {
        Chosen = new(new() { Fill = Go, Radius = 8 }, Ink),
    };

    /// <summary>A square with an icon, 64×64.</summary>
    public static readonly ControlStyle Tool = new(
        Normal: new(ToolBox(Raised.WithAlpha(.85f)), Text),
        Hover: new(ToolBox(Color.Parse("#232C3B")), Text),
        Pressed: new(ToolBox(Color.Parse("#0F131B")), Text),
        Disabled: new(ToolBox(Raised.WithAlpha(.85f)), QuietText) { ContentOpacity = .5f })
    {
        PressedScale = .94f,
    };

    public static readonly ControlStyle Row = new(
        Normal: new(RowBox(Raised.WithAlpha(.92f), .07f), Text),
        Hover: new(RowBox(Color.Parse("#202938"), .18f), Text),
        Pressed: new(RowBox(Color.Parse("#0F131B"), .07f), Text),
        Disabled: new(RowBox(Raised.WithAlpha(.92f), .07f), Text) { ContentOpacity = .45f })
    {
        Chosen = new(Chosen(Color.Parse("#263315"), Color.Parse("#171D16")) with { RunsAcross = true, Radius = 10 }, Text),
        Text = RowTitle,
        FocusGap = -3,
        PressedScale = 1,
    };

    /// <summary>A panel that can be pressed: a tile or a card.</summary>
    public static readonly ControlStyle Tile = new(
        Normal: new(Panel, Text),
        Hover: new(Panel with { Top = Color.Parse("#202938"), Middle = Color.Parse("#1A212E"), Bottom = Raised, EdgeTop = White(.26f), EdgeBottom = White(.18f) }, Text),
        Pressed: new(Panel with { Top = Color.Parse("#0F131B"), Middle = Color.Parse("#0F131B"), Bottom = Color.Parse("#0F131B") }, Text),
        Disabled: new(Panel, Text) { ContentOpacity = .45f })
    {
        Chosen = new(Chosen(Color.Parse("#263315"), Color.Parse("#12170D")) with
        {
            Radius = 12,
            Edge = 3,
            Glow = Go.WithAlpha(.18f),
            GlowSize = 32,
        }, Text),
        Text = TileTitle,
    };

    /// <summary>An entry of the main menu: large text over the scene.</summary>
    public static readonly ControlStyle Entry = new(
        Normal: new(null, Text),
        Hover: new(SlantedBox with { Fill = White(.10f) }, Text),
        Pressed: new(SlantedBox with { Fill = White(.05f) }, SecondText),
        Disabled: new(null, QuietText) { ContentOpacity = .5f })
    {
        Text = MenuEntry,
    };

    /// <summary>Text alone: for tabs, and for areas that close a panel.</summary>
    public static readonly ControlStyle Bare = new(
        Normal: new(null, SecondText), Hover: new(null, Text), Pressed: new(null, QuietText), Disabled: new(null, QuietText))
    {
        Chosen = new(null, Text),
    };

    private static Color White(float alpha) => Color.White.WithAlpha(alpha);
    private static Color Black(float alpha) => Color.Black.WithAlpha(alpha);

    /// <summary>A row in a list of options.</summary>
    public static readonly ControlStyle Option = new(
        Normal: new(null, Text),
        Hover: new(new() { Fill = White(.08f), Radius = 8 }, Text),
        Pressed: new(new() { Fill = White(.04f), Radius = 8 }, Text),
        Disabled: new(null, QuietText))
    {
        Chosen = new(null, Go),
        Text = FieldText,
        FocusGap = -3,
        PressedScale = 1,
    };

    private static ControlLook Lime(string top, string middle, string bottom, float glow, float glowSize) => new(
        SlantedBox with
        {
            Top = Color.Parse(top),
            Middle = Color.Parse(middle),
            Bottom = Color.Parse(bottom),
            MiddleAt = .45f,
            Glow = Go.WithAlpha(glow),
            GlowSize = glowSize,
        }, Ink)
    {
        IsPlain = true,
    };

    private static BoxStyle ToolBox(Color fill) => new() { Fill = fill, Radius = 12, Edge = 1.5f, EdgeColor = White(.10f) };

    private static BoxStyle RowBox(Color fill, float edge) =>
        new() { Fill = fill, Radius = 10, Edge = 1.5f, EdgeColor = White(edge) };

    private static BoxStyle Chosen(Color from, Color to) => BoxStyle.Gradient(from, to) with { Edge = 2.5f, EdgeColor = Go };
}
