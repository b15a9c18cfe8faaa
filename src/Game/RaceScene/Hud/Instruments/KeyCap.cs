using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The key that presses the button above it. Who has used it once knows it: it does not come back.</summary>
public sealed class KeyCap : Graphic
{
    private static readonly BoxStyle Cap = new()
    {
        Fill = Color.White.WithAlpha(.14f), Radius = 6, Edge = 1.5f, EdgeColor = Color.White.WithAlpha(.2f),
    };

    private const float FadeSeconds = .6f;

    private readonly TextBlock _text = new() { HasMarkup = false, Style = Style.Tag };

    private double? _usedSince;

    [Authored] public string Text { get => _text.Text; set { _text.Text = value; MarkPaint(); } }

    /// <summary>The key shows and fades with it.</summary>
    [Authored] public required RoundButton Button { get; set; }

    private string Preference => "key.known." + Text;

    protected override void OnWake()
    {
        if (AppData.Preferences.Has(Preference)) Object.SetActive(false);
    }

    protected override void Update()
    {
        if (_usedSince is null && Button.IsPressed)
        {
            _usedSince = GameTime.UnscaledNow;
            AppData.Preferences.Set(Preference, 1);
        }
    }

    protected override void Draw(Painter painter, SKRect box)
    {
        var left = _usedSince is { } since ? 1 - (float)(GameTime.UnscaledNow - since) / FadeSeconds : 1;
        painter.Opacity *= MathF.Max(0, left) * Button.Presence * (Button.IsInteractable ? 1 : .4f);
        if (painter.Opacity <= 0) return;
        var half = MathF.Max(box.Height, _text.PreferredWidth + 20) / 2;
        painter.Box(Cap, box with { Left = box.MidX - half, Right = box.MidX + half });
        painter.Text(_text, box, Style.Text, Align.Center);
    }

    protected override void OnDestroyed()
    {
        _text.Dispose();
        base.OnDestroyed();
    }
}
