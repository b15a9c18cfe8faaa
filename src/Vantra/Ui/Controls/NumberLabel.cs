using SkiaSharp;

namespace Vantra.Ui;

/// <summary>
/// A number with its unit, a possible gain, and a caption below:
/// <code>new NumberLabel { Number = "187", Unit = "kW", Gain = "+6", Caption = "Power" }</code>
/// Number, unit and gain share a baseline. A <see cref="Localized"/> on the same object sets the caption.
/// </summary>
public sealed class NumberLabel : Graphic, IHasContentSize, IHasBaseline, IHasText
{
    private const float SmallestUnit = 20;

    private readonly TextBlock _number = new() { HasMarkup = false, Fit = TextFit.Spill }, _unit = new() { HasMarkup = false, Fit = TextFit.Spill },
        _gain = new() { HasMarkup = false, Fit = TextFit.Spill }, _caption = new() { HasMarkup = false, Style = Style.Detail };

    public NumberLabel() => SetRole(Style.Figure);

    [Authored] public string Number { get => _number.Text; set => Set(_number, value); }
    [Authored] public string Unit { get => _unit.Text; set => Set(_unit, value); }

    /// <summary>With its sign.</summary>
    [Authored] public string Gain { get => _gain.Text; set => Set(_gain, value); }

    /// <summary>What the number measures.</summary>
    [Authored] public string Caption { get => _caption.Text; set => Set(_caption, value); }

    /// <summary>Text style of the number; the others follow its size.</summary>
    [Authored]
    public TextStyle Role
    {
        get => _number.Style;
        set
        {
            if (Role == value) return;
            SetRole(value);
            MarkLayout();
        }
    }

    /// <summary>Set another colour for a loss.</summary>
    [Authored] public Color GainColor { get; set => SetPaint(ref field, value); } = Style.Go;
    [Authored] public Align Align { get; set => SetPaint(ref field, value); } = Align.MiddleLeft;

    string IHasText.Text { get => Caption; set => Caption = value; }

    public float ContentWidth => MathF.Max(LineWidth, _caption.PreferredWidth);
    public float ContentHeight(float width) => Role.Height + CaptionHeight;

    public float BaselineIn(float width, float height) => (height - ContentHeight(width)) * Align.Y() + Role.Baseline(Role.Height);

    private float CaptionHeight => Caption.Length == 0 ? 0 : _caption.Style.Height;
    private float LineWidth => _number.PreferredWidth + WidthBehind(_unit, UnitGap) + WidthBehind(_gain, GainGap);
    private float UnitGap => MathF.Round(Role.Size * .12f);
    private float GainGap => MathF.Round(Role.Size * .25f);

    protected internal override void Draw(Painter painter, SKRect box)
    {
        var baseline = box.Top + BaselineIn(box.Width, box.Height);
        var x = box.Left + (box.Width - LineWidth) * Align.X();
        Put(_number, 0, OwnColor);
        Put(_unit, UnitGap, Style.SecondText);
        Put(_gain, GainGap, GainColor);
        if (Caption.Length == 0) return;
        var top = baseline + Role.Height - Role.Baseline(Role.Height);
        painter.Text(_caption, new(box.Left, top, box.Right, top + CaptionHeight), Style.SecondText, (Align)((int)Align % 3 + 3));

        void Put(TextBlock text, float gap, Color? color)
        {
            if (text.Text.Length == 0) return;
            x += gap;
            var height = text.LineHeight;
            var above = baseline - text.Style.Baseline(height);
            painter.Text(text, new(x, above, x + text.PreferredWidth, above + height), color);
            x += text.PreferredWidth;
        }
    }

    protected override void OnDestroyed()
    {
        _number.Dispose();
        _unit.Dispose();
        _gain.Dispose();
        _caption.Dispose();
        base.OnDestroyed();
    }

    private static float WidthBehind(TextBlock text, float gap) => text.Text.Length == 0 ? 0 : gap + text.PreferredWidth;

    private void SetRole(TextStyle role)
    {
        _number.Style = role;
        _unit.Style = Style.Unit with { Size = MathF.Max(SmallestUnit, MathF.Round(role.Size / 2)) };
        _gain.Style = role with { Size = MathF.Round(role.Size * .8f) };
    }

    private void Set(TextBlock block, string text)
    {
        if (block.Text == text) return;
        block.Text = text;
        MarkLayout();
    }
}
