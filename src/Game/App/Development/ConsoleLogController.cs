using System.Text;
using Vantra;
using Vantra.Ui;

namespace QVX.Tools;

/// <summary>For developers: the last lines of the log over the running game, with a filter.</summary>
internal sealed class ConsoleLogController : UiComponent
{
    public const int MaxLogNumber = 25, MaxLogLength = 15_000, MaxTotalLogLength = 7_500_000;

    private readonly List<SceneObject> _logs = [];
    private readonly StringBuilder _all = new();
    private string _filter = "";
    private bool _isPaused;

    [Authored] public required SceneObject Lines { get; init; }
    [Authored] public required InputField Filter { get; init; }

    // One is seen at a time.
    [Authored] public required Button Pause { get; init; }
    [Authored] public required Button UnPause { get; init; }
    [Authored] public required Button Clear { get; init; }
    [Authored] public required Button Copy { get; init; }

    public IEnumerable<string> Texts => _logs.Select(static line => line.Get<Label>()!.Text);

    public void PauseLog(bool isPaused)
    {
        _isPaused = isPaused;
        Pause.Object.SetActive(!isPaused);
        UnPause.Object.SetActive(isPaused);
    }

    /// <summary>The lines that are shown: what was logged stays to be copied.</summary>
    public void ClearLog() => Remove(static _ => true);

    public void CopyToClipBoard() => Desktop.Clipboard = _all.ToString();

    /// <summary>Lines that it takes away do not come back.</summary>
    public void ApplyFilter(string text)
    {
        _filter = text;
        Remove(line => !Passes(line.Get<Label>()!.Text));
    }

    protected override void OnWake()
    {
        Pause.SetAction(() => PauseLog(true));
        UnPause.SetAction(() => PauseLog(false));
        Clear.SetAction(ClearLog);
        Copy.SetAction(CopyToClipBoard);
        Filter.Changed += ApplyFilter;
        PauseLog(false);
        if (AppInfo.IsDevelopment) EngineLog.WrittenOnGameThread += OnLogReceived;
    }

    protected override void OnDestroy() => EngineLog.WrittenOnGameThread -= OnLogReceived;

    internal void OnLogReceived(LogMessage message)
    {
        if (_isPaused) return;
        _all.AppendLine(message.Text).AppendLine(message.Stack);
        if (_all.Length > MaxTotalLogLength) _all.Remove(0, MaxLogLength);
        if (!Passes(message.Text)) return;

        var text = message.Text.Length > MaxLogLength ? message.Text[..(MaxLogLength - 1)] + " | LOG CUTTED" : message.Text;
        var line = new SceneObject("line") { new Label { Text = text, Role = Style.Note, Wraps = true, Color = ColorOf(message.Kind) } };
        Lines.Add(line);
        _logs.Add(line);
        if (_logs.Count <= MaxLogNumber) return;
        _logs[0].DestroyNow();
        _logs.RemoveAt(0);
    }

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

    [Address("Development/Log")]
    private static SceneObject Template()
    {
        var lines = new SceneObject("lines") { Place.Fill(16, 80, 16, 16), new Column { Stretches = true, Spacing = 4 }, new Mask() };
        var filter = new InputField();
        Button pause = new() { Text = "Pause" }, unPause = new() { Text = "Go on" }, clear = new() { Text = "Clear" }, copy = new() { Text = "Copy" };
        return new("log")
        {
            Place.OnScreen(960, 540, 944, 524, Align.BottomRight),
            new Panel { Role = BoxStyle.Flat(Style.Night.WithAlpha(.85f)) },
            new ConsoleLogController { Lines = lines, Filter = filter, Pause = pause, UnPause = unPause, Clear = clear, Copy = copy },
            new SceneObject("filter") { Place.At(16, 12, 360, 56), filter },
            new SceneObject("pause") { Place.At(400, 12, 160, 56), pause },
            new SceneObject("go on") { Place.At(400, 12, 160, 56), unPause },
            new SceneObject("clear") { Place.At(580, 12, 160, 56), clear },
            new SceneObject("copy") { Place.At(760, 12, 160, 56), copy },
            lines,
        };
    }

    [Address("Gallery/Start/Log")]
    private static SceneObject[] Page() => [new("canvas") { new Canvas { Order = 200 }, Template() }];
}
