using QVX.Race;
using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// Teaches the controls, one hint after the other: that the race begins with the first touch of the throttle; what the throttle is for,
/// until the needle has been in the green for a moment; when to shift, until one shift was perfect, and whenever the player stays at
/// the limiter in first gear; and the nitro, until it was used once.
/// </summary>
public sealed class DriverHint : Graphic, IHudInstrument
{
    private const float FadeSeconds = .25f, LearntSeconds = .4f, LateSeconds = 1;
    private const string ShiftPreference = "hint.shift.known", NitroPreference = "hint.nitro.known";

    private readonly TextBlock _text = new() { Style = Style.MediumAction };
    private IHudAccelerator? _throttle;
    private IHudGear? _gear;
    private IHudNitro? _nitro;
    private Lesson _lesson;
    private bool _hasBegun, _knowsShift, _knowsNitro;
    private float _opacity = 1, _inGreen, _atLimiter;

    /// <summary>Whether the player has missed the moment to shift. The green does not come back, so they are told at once.</summary>
    private bool IsLate => _atLimiter > LateSeconds;

    /// <summary>Empty while no hint is visible.</summary>
    internal string Text => _opacity > 0 ? _text.Text : "";

    private enum Lesson
    {
        Begin,
        Revs,
        Shift,
        Nitro,
    }

    public void Init(IHudModels hud)
    {
        (_throttle, _gear, _nitro) = (hud.Accelerator, hud.Gear, hud.Nitro);
        _gear.OnGearUp += LearnShift;
        if (DragRace.Current is { IsOnline: true }) (_hasBegun, _opacity) = (true, 0); // it begins without the player
    }

    protected override void OnWake()
    {
        _text.Text = Locales.Localize("lbl_hint_throttle");
        _knowsShift = AppData.Preferences.Has(ShiftPreference);
        _knowsNitro = AppData.Preferences.Has(NitroPreference);
    }

    protected override void Update()
    {
        if (_throttle is null) return;
        var isPrepared = DragRace.Current?.DragRaceProvider.RaceIsPrepared;
        if (isPrepared == false && DragRace.Current!.IsOnline) return; // the player can only wait for the rival
        _hasBegun |= isPrepared == true || _throttle.Value > 0 || _gear!.IsEnabled; // a short tap begins the race without any throttle
        if (_lesson == Lesson.Revs && _gear!.Grade == Grade.PERFECT) _inGreen += GameTime.Delta;
        if (_lesson == Lesson.Shift && _gear!.Grade == Grade.OVERREV && !IsLate) TrackLimiter();
        if (_lesson == Lesson.Nitro) LearnNitro();

        var isNeeded = IsNeeded(_throttle, _gear!);
        _opacity = Maths.MoveTowards(_opacity, isNeeded ? 1 : 0, GameTime.UnscaledDelta / FadeSeconds);
        if (!isNeeded && _opacity == 0) ShowNextHint(_gear!);
    }

    private bool IsNeeded(IHudAccelerator throttle, IHudGear gear) => _lesson switch
    {
        Lesson.Begin => !_hasBegun,
        Lesson.Revs => throttle.IsActive && _inGreen < LearntSeconds,
        Lesson.Shift => (!_knowsShift || IsLate) && gear is { IsEnabled: true, Value: 1 },
        // In higher gears it would only distract, and in the green the driver has to shift.
        _ => !_knowsNitro && _nitro!.IsEnabled && gear is { Value: 2, Grade: not (Grade.PERFECT or Grade.OVERREV) },
    };

    private void ShowNextHint(IHudGear gear)
    {
        if (_lesson == Lesson.Begin) Teach(Lesson.Revs, "lbl_hint_revs");
        else if (_lesson == Lesson.Revs && gear.IsEnabled) Teach(Lesson.Shift, "lbl_hint_shift");
        else if (_lesson == Lesson.Shift && gear.Value >= 2) Teach(Lesson.Nitro, "lbl_hint_nitro");
    }

    private void Teach(Lesson lesson, string text) => (_lesson, _text.Text) = (lesson, Locales.Localize(text));

    private void TrackLimiter()
    {
        _atLimiter += GameTime.Delta;
        if (IsLate) Teach(Lesson.Shift, "lbl_hint_late");
    }

    private void LearnShift(Grade grade)
    {
        if (_knowsShift || grade != Grade.PERFECT) return;
        _knowsShift = true;
        AppData.Preferences.Set(ShiftPreference, 1);
    }

    private void LearnNitro()
    {
        if (_knowsNitro || _nitro!.Progress is <= 0 or >= 1) return;
        _knowsNitro = true;
        AppData.Preferences.Set(NitroPreference, 1);
    }

    protected override void Draw(Painter painter, SKRect box)
    {
        painter.Opacity *= _opacity;
        if (painter.Opacity <= 0 || Screens.IsInStack<DialogPopup>()) return; // dialogues are shown in the same place
        TextBackdrop.Draw(painter, _text, box);
        painter.Text(_text, box, Style.Text, Align.Center);
    }

    protected override void OnDestroyed()
    {
        if (_gear is not null) _gear.OnGearUp -= LearnShift;
        _text.Dispose();
        base.OnDestroyed();
    }
}
