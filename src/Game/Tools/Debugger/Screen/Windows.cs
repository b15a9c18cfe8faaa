using Vantra;
using Vantra.Ui;

namespace YKDebugger.CodeBase;

/// <summary>What the debugger's windows look like.</summary>
internal static class Windows
{
    /// <summary>Above every screen.</summary>
    private const int Order = 300;

    public static SceneObject MakeRoot() => new("debugger") { new Canvas { Order = Order } };

    public static SceneObject MakeClosed()
    {
        var open = new Button { Text = "Log", Role = Style.Tool, TextRole = Style.Note };
        return new("closed")
        {
            Place.At(8, 200, 72, 44, Align.TopLeft),
            new ClosedYkDebuggerWindow { Open = open },
            new SceneObject("open") { Place.Fill(), open },
        };
    }

    public static SceneObject MakeLog()
    {
        Button close = MakeButton("Close"), clear = MakeButton("Clear"), full = MakeButton("Full size"), copy = MakeButton("Copy");
        var window = Place.Fill();
        var panel = new RectTransform { AnchorMin = new(0, 1), AnchorMax = new(0, 1), Pivot = new(0, 1) };
        var content = new RectTransform { AnchorMin = new(0, 1), AnchorMax = new(1, 1), Pivot = new(.5f, 1) };
        var records = new SceneObject("records") { content, new Column { Stretches = true, Spacing = 8 }, new FitContent() };
        var buttons = new SceneObject("buttons") { Place.At(12, 8, 480, 44, Align.TopRight), new Row { Stretches = true, Spacing = 8 } };
        foreach (var button in (Button[])[copy, clear, full, close]) buttons.Add(new SceneObject(button.Text) { Place.Size(114, 44), button });
        return new("log")
        {
            window,
            new LogRecordsWindow { Close = close, Clear = clear, FullScreen = full, Copy = copy, Records = records, MainPanel = panel },
            new SceneObject("panel")
            {
                panel,
                new Panel { Role = BoxStyle.Flat(Style.Night.WithAlpha(.88f)), CatchesPointer = true },
                new SceneObject("bar")
                {
                    Place.Across(0, 60),
                    new Panel { Role = BoxStyle.Flat(Style.Raised), CatchesPointer = true },
                    new DragHandler { Dragged = panel, Parent = window },
                    new SceneObject("title") { Place.At(16, 0, 200, 60), new Label { Text = "Log", Role = Style.TileTitle } },
                    buttons,
                },
                new SceneObject("view") { Place.Fill(16, 72, 16, 28), new Mask(), new ScrollView { Content = content, StaysAtBottom = true }, records },
                new SceneObject("corner")
                {
                    Place.At(0, 0, 28, 28, Align.BottomRight),
                    new Panel { Role = BoxStyle.Flat(Style.QuietText), CatchesPointer = true },
                    new ResizeHandler { Resized = panel, Parent = window },
                },
            },
        };
    }

    public static SceneObject MakeRow(LogKind kind, string text) => new("row")
    {
        new Label { Text = text, Role = Style.Note, Wraps = true, Color = ColorOf(kind) },
    };

    private static Button MakeButton(string text) => new() { Text = text, Role = Style.Secondary, TextRole = Style.Note };

    private static Color ColorOf(LogKind kind) => kind switch
    {
        LogKind.Log or LogKind.Debug => Style.Text,
        LogKind.Warning => Style.Wait,
        _ => Style.BadText,
    };
}
