using System.Globalization;
using System.Numerics;
using System.Text;
using QVX;
using Vantra;
using Vantra.Ui;

namespace YKDebugger.CodeBase;

/// <summary>The log over the game.</summary>
public sealed class LogRecordsWindow : UiComponent
{
    private readonly int _maxMessageLength = 300, _maxStackTraceLength = 300;
    private readonly List<SceneObject> _rows = [];
    private IUiStateMachine _stateMachine = null!;
    private ILogContainer _logContainer = null!;
    private YkDebuggerConfig _config = null!;
    private (Vector2 Position, Vector2 Size) _beforeFullScreen;

    [Authored] public required Button Close { get; init; }
    [Authored] public required Button Clear { get; init; }
    [Authored] public required Button FullScreen { get; init; }
    [Authored] public required Button Copy { get; init; }

    /// <summary>Parent of the rows, oldest first.</summary>
    [Authored] public required SceneObject Records { get; init; }

    /// <summary>Is moved and resized.</summary>
    [Authored] public required RectTransform MainPanel { get; init; }

    public void Construct(IUiStateMachine stateMachine, ILogContainer logContainer, YkDebuggerConfig config) =>
        (_stateMachine, _logContainer, _config) = (stateMachine, logContainer, config);

    protected override void OnStart()
    {
        Close.SetAction(CloseYkDebugger);
        Clear.SetAction(ClearLogs);
        FullScreen.SetAction(OpenFullScreen);
        Copy.SetAction(() => Desktop.Clipboard = CopyLogs());
        foreach (var record in _logContainer.Records) AddLogRecord(record.TimeStamp, record.Message, record.StackTrace, GetLogType(record.Type));
        GameLoop.Logged += OnLogged;
    }

    protected override void OnDestroy() => GameLoop.Logged -= OnLogged;

    private static LogKind GetLogType(string name) => Enum.TryParse<LogKind>(name, out var kind) ? kind : LogKind.Warning;

    private void OnLogged(LogMessage message) =>
        AddLogRecord(DateTime.Now.ToString("hh:mm:ss.fff dd.MM.yyyy", CultureInfo.CurrentCulture), message.Text, message.Stack, message.Kind);

    private void AddLogRecord(string time, string message, string stacktrace, LogKind type)
    {
        var row = Windows.MakeRow(type, $"[{time}] {Truncate(message, _maxMessageLength)}\n\n{Truncate(stacktrace, _maxStackTraceLength)}".TrimEnd());
        Records.Add(row);
        _rows.Add(row);
        while (_rows.Count > _config.LogLimit)
        {
            _rows[0].DestroyNow();
            _rows.RemoveAt(0);
        }
    }

    private string CopyLogs()
    {
        var text = new StringBuilder($"{GameApp.Title} v{AppInfo.Version}\n\n");
        foreach (var record in _logContainer.Records) text.Append($"[{record.TimeStamp}] {record.Type}: {record.Message}\n{record.StackTrace}\n\n");
        return text.ToString();
    }

    private void CloseYkDebugger() => _stateMachine.Enter<ClosedState>();

    private void ClearLogs()
    {
        _logContainer.Clear();
        foreach (var row in _rows) row.DestroyNow();
        _rows.Clear();
    }

    /// <summary>Switches between the full size and the previous one.</summary>
    private void OpenFullScreen()
    {
        if (Vector2.DistanceSquared(MainPanel.Size, Rect.Size) < 1e-10f)
        {
            (MainPanel.AnchoredPosition, MainPanel.SizeDelta) = _beforeFullScreen;
            return;
        }
        _beforeFullScreen = (MainPanel.AnchoredPosition, MainPanel.SizeDelta);
        (MainPanel.AnchoredPosition, MainPanel.SizeDelta) = (Vector2.Zero, Rect.Size);
    }

    private static string Truncate(string text, int length) => text.Length > length ? text[..length] : text;
}
