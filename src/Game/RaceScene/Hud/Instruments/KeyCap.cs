using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// Shows the key, or the gamepad's button, that presses the button above it, and fades out once it was used. Only players who have used
/// it and got halfway through a race know it; for them it appears only while a race waits. Keyboard and gamepad are learnt separately.
/// </summary>
public sealed class KeyCap : Graphic, IHudInstrument
{
    private static readonly BoxStyle Cap = new()
    {
        Fill = Color.White.WithAlpha(.14f), Radius = 6, Edge = 1.5f, EdgeColor = Color.White.WithAlpha(.2f),
    };

    private const float FadeSeconds = .6f, LearntPosition = .5f, HesitationSeconds = 3;

    private readonly KeyName _name = new() { Style = Style.Tag };

    private IHudRaceInfo? _race;
    private double? _usedSince, _awaitedSince;
    private bool _isKnown;

    [Authored] public string Text { get => _name.Key; set { _name.Key = value; MarkPaint(); } }
    [Authored] public PadButton PadButton { get => _name.Button!.Value; set { _name.Button = value; MarkPaint(); } }

    /// <inheritdoc cref="KeyName.IsTrigger"/>
    [Authored] public bool IsTrigger { get => _name.IsTrigger; set { _name.IsTrigger = value; MarkPaint(); } }

    /// <summary>The button above. The key appears and fades with it.</summary>
    [Authored] public required RoundButton Button { get; set; }

    /// <summary>Whether the race waits for this key. Then even a player who knows it is reminded after a few seconds.</summary>
    [Authored] public bool IsRequired { get; set; }

    /// <summary>Opacity of the key beside a fully visible button; may lie outside 0 to 1.</summary>
    internal float FadeOpacity => MathF.Max(_isKnown ? 0 : 1 - SecondsSince(_usedSince) / FadeSeconds, (SecondsSince(_awaitedSince) - HesitationSeconds) / FadeSeconds);

    private string Preference => _name.IsOfPad ? $"pad.known.{PadButton}" : $"key.known.{Text}";

    public void Init(IHudModels hud) => _race = hud.RaceInfo;

    /// <summary>For pictures: shows the key as a new player with this device sees it.</summary>
    public void ShowFor(PadMake? pad)
    {
        _name.ShowFor(pad);
        _isKnown = false;
    }

    protected override void OnWake()
    {
        _name.Follow();
        _isKnown = AppData.Preferences.Has(Preference);
    }

    protected override void Update()
    {
        if (_name.Follow())
        {
            (_usedSince, _isKnown) = (null, AppData.Preferences.Has(Preference));
            MarkPaint();
        }
        _awaitedSince = IsRequired && Button is { IsShown: true, IsPressed: false, Glows: false } ? _awaitedSince ?? GameTime.UnscaledNow : null;
        if (_isKnown) return;
        if (_usedSince is null && (Button.IsPressed || IsTrigger && Button.Glows)) _usedSince = GameTime.UnscaledNow;
        if (_usedSince is not { } since || GameTime.UnscaledNow < since + FadeSeconds || _race is not { NormalizedPlayerPosition: >= LearntPosition }) return;
        _isKnown = true;
        AppData.Preferences.Set(Preference, 1);
    }

    protected override void Draw(Painter painter, SKRect box)
    {
        painter.Opacity *= Math.Clamp(FadeOpacity, 0, 1) * Button.FadeOpacity * (Button.IsInteractable ? 1 : .4f);
        if (painter.Opacity <= 0) return;
        var half = MathF.Max(box.Height, _name.Width + 20) / 2;
        painter.Box(Cap, box with { Left = box.MidX - half, Right = box.MidX + half });
        _name.Draw(painter, box);
    }

    private static float SecondsSince(double? moment) => moment is { } since ? (float)(GameTime.UnscaledNow - since) : 0;

    protected override void OnDestroyed()
    {
        _name.Dispose();
        base.OnDestroyed();
    }
}
