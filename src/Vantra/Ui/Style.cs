namespace Vantra.Ui;

/// <summary>
/// The look by role. A screen names a role (<c>Style.Title</c>, <c>Style.Primary</c>) and never a colour, a size or
/// a font.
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

    /// <summary>Also disabled text. On a chosen fill use <see cref="SecondText"/>.</summary>
    public static readonly Color QuietText = Color.Parse("#8A97A9");

    /// <summary>Lines and empty tracks.</summary>
    public static readonly Color Track = Color.White.WithAlpha(.14f);

    /// <summary>The main action, the chosen one, you, a gain. One lime button a screen.</summary>
    public static readonly Color Go = Color.Parse("#C6FF3D");
    public static readonly Color Rival = Color.Parse("#FF4F93");
    public static readonly Color Nitro = Color.Parse("#2BD9FF");
    public static readonly Color Good = Color.Parse("#4DE39A");

    /// <summary>Time that runs, something early.</summary>
    public static readonly Color Wait = Color.Parse("#FFB52E");
    public static readonly Color Bad = Color.Parse("#FF5257");
    public static readonly Color BadText = Color.Parse("#FF9396");

    public static readonly TextStyle
        Outcome = new(208, 900, 75, -.015f, Capitals: true),
        Speed = new(124, 800, 75, -.015f),
        RaceTime = new(104, 800, 75, -.015f),
        MainAction = new(88, 900, 75, .03f, Capitals: true),
        LargeAction = new(64, 900, 75, .03f, Capitals: true),
        ResultTime = new(80, 850, 75),
        Place = new(88, 900, 75),
        Headline = new(68, 850, 75),
        CardHeadline = new(46, 850, 75),
        MenuEntry = new(56, 800, 75, .005f, Capitals: true),
        Title = new(48, 800, 75, .005f, Capitals: true),
        Figure = new(44, 800, 75),
        Amount = new(40, 800, 75),
        SmallAmount = new(28, 800, 75),
        Action = new(40, 800, 75, .03f, Capitals: true),
        MediumAction = new(32, 800, 75, .03f, Capitals: true),
        SmallAction = new(26, 800, 75, .03f, Capitals: true),
        RowTitle = new(28, 750, 75),
        TileTitle = new(32, 750, 75),
        Body = new(24, 450, 88, Line: 1.4f),
        PopupBody = new(28, 450, 88, Line: 1.4f),
        Caption = new(20, 600, 80, .08f, Capitals: true),
        Note = new(20, 500, 80);

    private static readonly BoxStyle PanelFill =
        BoxStyle.Gradient(Color.Parse("#121721").WithAlpha(.92f), Ink.WithAlpha(.92f));

    /// <summary>Also a tile.</summary>
    public static readonly BoxStyle Panel = PanelFill with
    {
        Radius = 12, Edge = 1.5f, EdgeTop = White(.15f), EdgeBottom = White(.07f),
        Glow = Black(.45f), GlowSize = 48, GlowDrop = 20,
    };

    public static readonly BoxStyle Popup = BoxStyle.Gradient(Color.Parse("#1A2130"), Color.Parse("#10141D")) with
    {
        Radius = 16, Edge = 1.5f, EdgeColor = White(.10f),
        Glow = Black(.65f), GlowSize = 96, GlowDrop = 40,
    };

    public static readonly BoxStyle
        Row = new() { Fill = Raised.WithAlpha(.92f), Radius = 10, Edge = 1.5f, EdgeColor = White(.07f) },
        RowHover = new() { Fill = Color.Parse("#202938"), Radius = 10, Edge = 1.5f, EdgeColor = White(.18f) },
        RowPressed = new() { Fill = Color.Parse("#0F131B"), Radius = 10, Edge = 1.5f, EdgeColor = White(.07f) },
        RowChosen = BoxStyle.Gradient(Color.Parse("#263315"), Color.Parse("#171D16")) with
        {
            RunsAcross = true, Radius = 10, Edge = 2.5f, EdgeColor = Go,
        };

    public static readonly BoxStyle
        Field = new() { Fill = Ink, Radius = 10, Edge = 1.5f, EdgeColor = White(.12f) },
        FieldInUse = new() { Fill = Ink, Radius = 10, Edge = 2, EdgeColor = White(.22f) };

    /// <summary>A capsule for what the player holds.</summary>
    public static readonly BoxStyle Pill = new()
    {
        Fill = Ink.WithAlpha(.85f), Radius = 24, Edge = 1.5f, EdgeColor = White(.10f),
    };

    private static Color White(float alpha) => Color.White.WithAlpha(alpha);
    private static Color Black(float alpha) => Color.Black.WithAlpha(alpha);
}
