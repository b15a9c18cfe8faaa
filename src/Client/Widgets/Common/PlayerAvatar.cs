using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A player's avatar: their initials on two colours derived from their id. <c>new PlayerAvatar()</c> fills its square.</summary>
public sealed class PlayerAvatar : Graphic
{
    private static readonly BoxStyle[] Fills =
    [
        Fill("#4B4BF0", "#C0328C"), Fill("#1F7A8C", "#2B3A9E"), Fill("#8C3A1F", "#C0328C"), Fill("#2B6E4F", "#1F7A8C"),
        Fill("#5A3FA0", "#2450E0"), Fill("#8A6A1F", "#A0443F"), Fill("#40506A", "#252E42"),
    ];

    private readonly TextBlock _initials = new() { HasMarkup = false, Fit = TextFit.Spill };
    private BoxStyle _fill = Fills[0];
    private TextStyle _style = new(24, 800, 75);

    public void Set(string? id, string? name)
    {
        _initials.Text = InitialsOf(name ?? "");
        // string.GetHashCode differs between runs.
        var number = 0u;
        foreach (var character in id ?? "") number = number * 31 + character;
        _fill = Fills[number % Fills.Length];
        MarkPaint();
    }

    protected override void Draw(Painter painter, SKRect box)
    {
        if (_fill.Radius != MathF.Round(box.Width / 6)) _fill = _fill with { Radius = MathF.Round(box.Width / 6) };
        painter.Box(_fill, box);
        _initials.Style = StyleFor(box.Width);
        painter.Text(_initials, box, Style.Text, Align.Center);
    }

    protected override void OnDestroyed()
    {
        _initials.Dispose();
        base.OnDestroyed();
    }

    private TextStyle StyleFor(float width)
    {
        var size = MathF.Round(width * .42f);
        return _style.Size == size ? _style : _style = new(size, 800, 75);
    }

    /// <summary>Returns the first letters of the first two words, or the first two letters of a single word.</summary>
    private static string InitialsOf(string name)
    {
        var words = name.Split([' ', '_', '-', '.'], StringSplitOptions.RemoveEmptyEntries);
        return string.Concat(words.Length > 1 ? words.Take(2).SelectMany(word => First(word, 1)) : words.SelectMany(word => First(word, 2))).ToUpperInvariant();

        // Keeps surrogate pairs together.
        static IEnumerable<char> First(string word, int count) => word.EnumerateRunes().Take(count).SelectMany(rune => rune.ToString());
    }

    private static BoxStyle Fill(string top, string bottom) => BoxStyle.Gradient(Color.Parse(top), Color.Parse(bottom));
}
