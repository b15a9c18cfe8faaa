using System.Text;
using Vantra;
using Vantra.Ui;

namespace QVX.Tools;

/// <summary>For developers: the last lines of the log over the running game, with a filter.</summary>
internal sealed class ConsoleLogController : UiComponent
{
    public const int MaxLogNumber = 25, MaxLogLength = 15_000, MaxTotalLogLength = 7_500_000;

    /// <summary>Above the debugger's own windows.</summary>
    private const int Order = 302;

    private readonly List<SceneObject> _logs = [];
    private readonly StringBuilder _all = new();
    private string _filter = "";
    private bool _isPaused;

    private sealed class Shown
    {
        public SceneObject? Canvas;
    }

    /// <summary>Whether the console is open, above every screen. Messages logged while it is closed are not shown later.</summary>
    public static bool IsVisible
    {
        get => GameLoop.Current.Part<Shown>().Canvas.Exists();
        set
        {
            if (value == IsVisible) return;
            var shown = GameLoop.Current.Part<Shown>();
            if (value) Scenes.Persistent.Add(shown.Canvas = new("console") { new Canvas { Order = Order }, Template() });
            else shown.Canvas!.DestroyNow();
        }
    }

    [Authored] public required SceneObject Lines { get; init; }
    [Authored] public required InputField Filter { get; init; }

    // One is seen at a time.
    [Authored] public required Button Pause { get; init; }
    [Authored] public required Button UnPause { get; init; }
    [Authored] public required Button Clear { get; init; }
    [Authored] public required Button Copy { get; init; }

    // Each moves the console to that corner of the screen, so that it does not cover what is being tested.
    [Authored] public required Button ToLeftUp { get; init; }
    [Authored] public required Button ToLeftBottom { get; init; }
    [Authored] public required Button ToRightUp { get; init; }
    [Authored] public required Button ToRightBottom { get; init; }

    public IEnumerable<string> Texts => _logs.Select(static line => line.Get<Label>()!.Text);

    /// <summary>Messages logged while the console is paused are dropped.</summary>
    public void PauseLog() => SetPaused(true);
    public void UnPauseLog() => SetPaused(false);

    /// <summary>Removes the visible lines only; all that was logged can still be copied.</summary>
    public void ClearLog() => Remove(static _ => true);

    public void CopyToClipBoard() => Desktop.Clipboard = _all.ToString();

    /// <summary>Removes the lines that do not match; they do not come back with another filter.</summary>
    public void ApplyFilter(string text)
    {
        _filter = text;
        Remove(line => !Passes(line.Get<Label>()!.Text));
    }

    protected override void OnWake()
    {
        Pause.SetAction(PauseLog);
        UnPause.SetAction(UnPauseLog);
        Clear.SetAction(ClearLog);
        Copy.SetAction(CopyToClipBoard);
        Filter.Changed += ApplyFilter;
        ToLeftUp.SetAction(LeftUp);
        ToLeftBottom.SetAction(LeftBottom);
        ToRightUp.SetAction(RightUp);
        ToRightBottom.SetAction(RightBottom);
        RightBottom();
        UnPauseLog();
        if (AppInfo.IsDevelopment) GameLoop.Logged += OnLogReceived;
    }

    protected override void OnDestroy() => GameLoop.Logged -= OnLogReceived;

    internal void OnLogReceived(LogMessage message)
    {
        if (_isPaused) return;
        _all.AppendLine(message.Text).AppendLine(message.Stack);
        if (_all.Length > MaxTotalLogLength) _all.Remove(0, MaxLogLength);
        if (!Passes(message.Text)) return;

        var text = message.Text.Length > MaxLogLength ? message.Text[..(MaxLogLength - 1)] + " | LOG CUTTED" : message.Text;
        var line = new SceneObject("line") { new Label { Text = text, Role = Style.Note, Wraps = true, HasMarkup = false, Color = ColorOf(message.Kind) } };
        Lines.Add(line);
        _logs.Add(line);
        if (_logs.Count <= MaxLogNumber) return;
        _logs[0].DestroyNow();
        _logs.RemoveAt(0);
    }

    private void SetPaused(bool isPaused)
    {
        _isPaused = isPaused;
        Pause.Object.SetActive(!isPaused);
        UnPause.Object.SetActive(isPaused);
    }

    private void LeftUp() => ChangePosition(Align.TopLeft);
    private void LeftBottom() => ChangePosition(Align.BottomLeft);
    private void RightUp() => ChangePosition(Align.TopRight);
    private void RightBottom() => ChangePosition(Align.BottomRight);

    private void ChangePosition(Align corner)
    {
        var place = PlaceIn(corner);
        (Rect.AnchorMin, Rect.AnchorMax, Rect.AnchoredPosition) = (place.AnchorMin, place.AnchorMax, place.AnchoredPosition);
        (ToLeftUp.IsChosen, ToLeftBottom.IsChosen) = (corner == Align.TopLeft, corner == Align.BottomLeft);
        (ToRightUp.IsChosen, ToRightBottom.IsChosen) = (corner == Align.TopRight, corner == Align.BottomRight);
    }

    /// <summary>Returns the position and size of the console: a quarter of the screen.</summary>
    private static RectTransform PlaceIn(Align corner) => Place.At(16, 16, 936, 516, corner);

    private static Color ColorOf(LogKind kind) => kind switch
    {
        LogKind.Warning => Style.Wait,
        LogKind.Error or LogKind.Exception => Style.BadText,
        _ => Style.Text,
    };

    private bool Passes(string text) => text.Contains(_filter, StringComparison.OrdinalIgnoreCase);

    private void Remove(Predicate<SceneObject> isWanted)
    {
        foreach (var line in _logs.FindAll(isWanted)) line.DestroyNow();
        _logs.RemoveAll(static line => !line.Exists());
    }

    private static SceneObject Template()
    {
        var lines = new SceneObject("lines") { Place.Fill(16, 80, 16, 16), new Column { Stretches = true, Spacing = 4 }, new Mask() };
        var filter = new InputField();
        Button pause = MakeButton("Pause"), unPause = MakeButton("Resume"), clear = MakeButton("Clear"), copy = MakeButton("Copy");
        // Arranged like the corners that they stand for.
        Button leftUp = new() { Role = Style.Choice }, leftBottom = new() { Role = Style.Choice }, rightUp = new() { Role = Style.Choice }, rightBottom = new() { Role = Style.Choice };
        return new("log")
        {
            PlaceIn(Align.BottomRight),
            new Panel { Role = BoxStyle.Flat(Style.Night.WithAlpha(.85f)) },
            new ConsoleLogController
            {
                Lines = lines, Filter = filter, Pause = pause, UnPause = unPause, Clear = clear, Copy = copy,
                ToLeftUp = leftUp, ToLeftBottom = leftBottom, ToRightUp = rightUp, ToRightBottom = rightBottom,
            },
            new SceneObject("filter") { Place.At(16, 12, 400, 56), filter },
            new SceneObject("pause") { Place.At(428, 12, 116, 56), pause },
            new SceneObject("go on") { Place.At(428, 12, 116, 56), unPause },
            new SceneObject("clear") { Place.At(552, 12, 116, 56), clear },
            new SceneObject("copy") { Place.At(676, 12, 116, 56), copy },
            new SceneObject("left up") { Place.At(808, 12, 52, 26), leftUp },
            new SceneObject("left bottom") { Place.At(808, 42, 52, 26), leftBottom },
            new SceneObject("right up") { Place.At(864, 12, 52, 26), rightUp },
            new SceneObject("right bottom") { Place.At(864, 42, 52, 26), rightBottom },
            lines,
        };
    }

    private static Button MakeButton(string text) => new() { Text = text, Role = Style.Secondary, TextRole = Style.Note };

    [Address("Gallery/Start/Log")]
    private static SceneObject[] Page() => [new("canvas") { new Canvas { Order = 200 }, Template() }];
}
