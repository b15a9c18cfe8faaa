using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests;

/// <summary>
/// Records what the player sees on all pages, frame by frame, and finds what a finished game never shows:
/// <code>
/// using var recorder = new PageRecorder();
/// … // open pages, press buttons, delay calls
/// Assert.Empty(recorder.Faults);
/// </code>
/// After each cause, which is an input or a call of <see cref="ExpectChange"/>, a text or picture may change once. One that has just
/// appeared may not change, because it was wrong before. Nothing may flicker.
/// </summary>
internal sealed partial class PageRecorder : IDisposable
{
    /// <summary>All times are counted in frames of this length. A slower one counts as several.</summary>
    private const int FramesPerSecond = 60;

    /// <summary>How long a page has to show the truth. Longer than delayed calls take.</summary>
    private const int SettlingFrames = 150;

    /// <summary>What disappears and comes back within this time, or the other way round, flickers.</summary>
    private const int FlickerFrames = 8;

    /// <summary>The longest time between two steps of a counter.</summary>
    private const int CounterFrames = 10;

    /// <summary>What changes so soon before it disappears has changed while it faded out.</summary>
    private const int FadeFrames = 12;

    private const int Never = int.MinValue / 2;

    /// <summary>Below this opacity, at the beginning of a fade, nothing can be read.</summary>
    private const float LeastOpacity = .15f;

    /// <summary>Lists reuse their rows at other places. Animations move parts less than this in a frame.</summary>
    private const float ReuseDistance = 24;

    /// <summary>Parts of pages that may change by themselves, and why.</summary>
    private static readonly Dictionary<string, string> Exceptions = new()
    {
        ["Screens/HUD/"] = "instruments of a race",
        ["/rival/passing/"] = "shows many possible rivals while one is being searched for",
        ["Screens/Upgrade/upgrade/part/"] = "slides in again for the next upgrade",
        ["Screens/Upgrade/figures/quarter mile/"] = "shows no gain while that of another part is simulated",
        ["Screens/TestResult/table/lines/main/"] = "counts up while it appears",
    };

    private readonly IDisposable _hook;
    private readonly Dictionary<(Component, bool IsGain), Part> _parts = [];
    private readonly HashSet<BaseScreen> _screens = [];
    private readonly List<string> _lines = [];
    private readonly Dictionary<string, string> _faults = [];

    /// <summary>The last frame before the latest cause had an effect.</summary>
    private int _cause;
    private int _frame, _before, _changes = -1;

    public PageRecorder() => _hook = GameLoop.Current.Register(FrameStage.Layout, int.MaxValue, RecordFrame);

    /// <summary>Everything that appeared (+), changed (→) or disappeared (-), with the number of its frame, to be read when a test is written.</summary>
    public IReadOnlyList<string> Lines => _lines;

    /// <summary>What the player should not have seen: the first fault of each text and picture.</summary>
    public IReadOnlyCollection<string> Faults => _faults.Values;

    /// <summary>Call before something other than an input changes the pages.</summary>
    public void ExpectChange() => _cause = _frame;

    public void Dispose() => _hook.Dispose();

    private void RecordFrame()
    {
        foreach (var e in Input.Events)
            if (e.Kind != InputKind.PointerMove) _cause = _frame;
        _before = _frame;
        _frame += _frame == 0 ? 1 : Math.Max(1, (int)Math.Round(GameTime.UnscaledDelta * FramesPerSecond));
        var hasChanged = UserInterface.Changes != _changes;
        _changes = UserInterface.Changes;
        if (hasChanged) RecordScreens();
        foreach (var (key, part) in _parts)
        {
            if (hasChanged && part.IsVisible && part.SeenAt != _frame && !IsFrozen(part.Screen)) Hide(part);
            if (part.Suspicion is { } fault && _frame - part.ChangedAt > CounterFrames) Report(part, fault);
            if (!part.IsVisible && part.Suspicion is null && _frame - part.HiddenAt > FlickerFrames) _parts.Remove(key);
        }
    }

    private void RecordScreens()
    {
        _screens.UnionWith([.. Screens.Stack, InfoPopup.Screen]); // a closing screen has already left it
        _screens.RemoveWhere(static screen => !screen.Exists());
        foreach (var screen in _screens)
            if (screen.IsActive && !IsFrozen(screen)) Record(screen.Object, screen, opacity: 1);
    }

    private void Record(SceneObject place, BaseScreen screen, float opacity)
    {
        if (!place.ActiveSelf) return;
        if (place.Get<UiGroup>() is { } group) opacity *= group.Opacity;
        if (opacity < LeastOpacity || place.Get<TypingTextAnimation>() is not null) return;
        foreach (var component in place.Components)
        {
            if (Read(component) is { Length: > 0 } value) Show(component, screen, value);
            if (component is NumberLabel { Gain: { Length: > 0 } gain }) Show(component, screen, gain, isGain: true); // changes while the number still counts
        }
        foreach (var child in place.Transform.Children) Record(child.Object, screen, opacity);
    }

    private void Show(Component component, BaseScreen screen, string value, bool isGain = false)
    {
        if (!_parts.TryGetValue((component, isGain), out var part)) _parts.Add((component, isGain), part = new(screen, component.Object.Path));
        var position = component.Object.Transform.Position;
        var isReused = Vector3.Distance(position, part.Position) > ReuseDistance;
        (part.SeenAt, part.Position) = (_frame, position);
        if (!part.IsVisible) Appear(part, value);
        else if (part.Value != value && isReused) (part.Value, part.ShownAt, part.ChangedAt) = (value, 0, 0);
        else if (part.Value != value) Change(part, value);
    }

    private void Appear(Part part, string value)
    {
        Note(part, $"+ {value}");
        if (part.Value == value && part.HiddenAt > _cause && _frame - part.HiddenAt <= FlickerFrames) Report(part, $"\"{value}\" disappeared and came back");
        (part.IsVisible, part.Value, part.ShownAt, part.ChangedAt) = (true, value, _frame == 1 ? 0 : _frame, 0); // what is there at first is not new
    }

    private void Hide(Part part)
    {
        Note(part, $"- {part.Value}");
        if (part.ShownAt > _cause && _frame - part.ShownAt <= FlickerFrames && part.Screen.IsActive) Report(part, $"\"{part.Value}\" was only visible for {_frame - part.ShownAt} frames");
        if (!part.IsCounting && part.ChangedAt > _cause && _frame - part.ChangedAt <= FadeFrames) Report(part, $"\"{part.Before}\" became \"{part.Value}\" while it disappeared");
        var isOpeningAgain = !part.Screen.IsActive && _cause == _before; // a press on the way to the same page
        (part.IsVisible, part.HiddenAt) = (false, isOpeningAgain ? Never : _frame);
    }

    private void Change(Part part, string value)
    {
        var old = part.Value;
        part.Value = value;
        if (Time().Replace(old, "") == Time().Replace(value, "")) return; // a clock
        Note(part, $"{old} → {value}");
        var step = GetStep(old, value);
        part.IsCounting = step != 0 && Math.Sign(step) == Math.Sign(part.Step) && (Math.Abs(step) == 1 || _frame - part.ChangedAt <= CounterFrames);
        part.Step = step;
        var fault = part.ShownAt > _cause && _frame - part.ShownAt < SettlingFrames ? $"\"{old}\" was shown before \"{value}\""
            : part.ChangedAt > _cause && _frame - part.ChangedAt < SettlingFrames ? $"\"{old}\" was shown between \"{part.Before}\" and \"{value}\""
            : null;
        if (!part.IsCounting && part.Suspicion is { } earlier) Report(part, earlier);
        part.Suspicion = part.IsCounting ? null : fault; // the next steps may show that it is a counter
        (part.Before, part.ChangedAt) = (old, _frame);
    }

    /// <summary>Returns by how much the number in a text has changed; 0 if anything else did.</summary>
    private static decimal GetStep(string old, string value)
    {
        return Number().Replace(old, "") == Number().Replace(value, "") ? Amount(value) - Amount(old) : 0;

        static decimal Amount(string text) => decimal.TryParse(Number().Match(text).ValueSpan, NumberStyles.Number, CultureInfo.InvariantCulture, out var amount) ? amount : 0;
    }

    private void Report(Part part, string fault)
    {
        part.Suspicion = null;
        if (!Exceptions.Keys.Any(part.Path.Contains)) _faults.TryAdd(part.Path, $"{part.Page}, frame {_frame}: {fault} ({part.Path})");
    }

    /// <summary>Whether a page is closing, and still shows what was last drawn.</summary>
    private static bool IsFrozen(BaseScreen screen) => screen.Exists() && screen.Get<ScreenLayer>() is { IsFrozen: true };

    private void Note(Part part, string change) => _lines.Add(string.Create(CultureInfo.InvariantCulture, $"{_frame,4}: {part.Page} {change}"));

    /// <summary>Returns what a player reads or recognises; null for decoration, and for values that are not known yet.</summary>
    private static string? Read(Component component) => component switch
    {
        NumberLabel { Number: "" or "–" } => null,
        NumberLabel figure => $"{figure.Number} {figure.Unit} {figure.Caption}",
        IHasText { Text: { } text } => Tag().Replace(text, "").Trim(' ', '–', '…'),
        Image { Sprite.Name: { Length: > 0 } name } => $"<{name}>",
        RawImage { Texture.Name: { Length: > 0 } name } => $"<{name}>", // rendered pictures have no name, and arrive when another thread is done
        _ => null,
    };

    [GeneratedRegex("<[^>]*>")] private static partial Regex Tag();
    [GeneratedRegex(@"\d+:\d\d(:\d\d)?|\d+ ?(h|m|min|s|d)\b")] private static partial Regex Time();
    [GeneratedRegex(@"[-+]?\d[\d.,\s]*")] private static partial Regex Number();

    /// <summary>A text or picture on a page. All times are numbers of frames.</summary>
    private sealed class Part(BaseScreen screen, string path)
    {
        public readonly BaseScreen Screen = screen;
        public readonly string Page = screen.GetType().Name, Path = path;
        public string Value = "", Before = "";
        public Vector3 Position;
        public bool IsVisible, IsCounting;
        public int SeenAt, ShownAt, ChangedAt, HiddenAt = Never;

        /// <summary>By how much its number has changed the last time.</summary>
        public decimal Step;

        /// <summary>A change that is a fault unless it turns out to be the first step of a counter.</summary>
        public string? Suspicion;
    }
}
