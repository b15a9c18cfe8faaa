using System.Globalization;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Animates a label from one integer to another: <c>_score.Count(120, 165).Play()</c>.</summary>
public sealed class AutoCount : AutoAnimation<int>
{
    private Label? _label;

    /// <summary>The label to animate; null uses the one on this object.</summary>
    [Authored(Optional = true)]
    public Label? TextField
    {
        get => _label ??= Get<Label>();
        set => _label = value;
    }

    /// <summary>Text after the number, such as " hp".</summary>
    [Authored] public string Suffix { get; set; } = "";

    /// <summary>Format of the number; null for plain digits.</summary>
    public NumericString? NumericFormat { get; set; }

    /// <summary>Raised for each new number, for custom formatting. No label is needed then.</summary>
    public event Action<int>? Counted;

    /// <summary>The number that was shown last.</summary>
    public int CurrentValue { get; private set; }

    /// <summary>Parsed from the label, or the number shown last if the label contains no number.</summary>
    public override int Current
    {
        get => int.TryParse(TextField?.Text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : CurrentValue;
        set => Show(value);
    }

    public AutoCount Count(int from, int to)
    {
        (From, To) = (from, to);
        return this;
    }

    protected override void Apply(float lerp01) => Show((int)(From + (double)(To - (long)From) * lerp01));

    private void Show(int value)
    {
        if (value != CurrentValue) Counted?.Invoke(value);
        CurrentValue = value;
        if (TextField is not { } label) return;
        Span<char> text = stackalloc char[64];
        int length;
        if (NumericFormat is { } format)
        {
            format.SetValue(value);
            format.Text.CopyTo(text);
            length = format.Text.Length;
        }
        else
        {
            value.TryFormat(text, out length, default, CultureInfo.InvariantCulture);
        }
        var suffix = Suffix.AsSpan(0, Math.Min(Suffix.Length, text.Length - length));
        suffix.CopyTo(text[length..]);
        label.SetText(text[..(length + suffix.Length)]);
    }
}
