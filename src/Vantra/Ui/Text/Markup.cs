using System.Globalization;
using System.Text;

namespace Vantra.Ui;

/// <summary>A part of a text that can be pressed: its index among the links, and its id.</summary>
public readonly record struct TextLink(int Index, string Id);

/// <summary>The formatting of a part of a text, where it differs from the rest.</summary>
internal readonly record struct TextLook(
    Color? Color = null, bool Bold = false, bool Underlined = false, bool Struck = false, float Scale = 1, TextLink? Link = null);

/// <summary>A text without its tags, and the look of each character.</summary>
/// <param name="Looks">Where each look begins, in order; the first begins at 0.</param>
internal readonly record struct StyledText(string Text, List<(int Start, TextLook Look)> Looks);

/// <summary>
/// Parses <c>&lt;color=red&gt;</c>, <c>&lt;color=#RRGGBB&gt;</c> (or with alpha), <c>&lt;b&gt;</c>, <c>&lt;u&gt;</c>,
/// <c>&lt;s&gt;</c> for an old price, <c>&lt;size=120%&gt;</c>, <c>&lt;link=id&gt;</c> and <c>&lt;unit&gt;</c> for a small,
/// quiet unit after a number, each until its closing tag or the end. Colours may be roles: second, quiet, go, good, wait, bad.
/// Anything else in angle brackets stays in the text.
/// </summary>
public static class Markup
{
    private const char Guard = '\u2060'; // an invisible word joiner: after a "<", it keeps a tag from being recognised

    /// <summary>Escapes text by other people, so that it can be inserted into a text with tags.</summary>
    public static string Escape(string text) => text.Replace("<", "<" + Guard);

    internal static StyledText Parse(string text, TextLook look)
    {
        var looks = new List<(int, TextLook)> { (0, look) };
        if (!text.Contains('<')) return new(text, looks);

        var plain = new StringBuilder(text.Length);
        var open = new Stack<(string Name, TextLook Before)>();
        var links = 0;
        for (var i = 0; i < text.Length; i++)
        {
            var end = text[i] == '<' ? text.IndexOf('>', i) : -1;
            if (end < 0 || !Apply(text.AsSpan(i + 1, end - i - 1), open, ref look, ref links))
            {
                if (text[i] != Guard) plain.Append(text[i]);
                continue;
            }
            looks.Add((plain.Length, look));
            i = end;
        }
        return new(plain.ToString(), looks);
    }

    private static bool Apply(
        ReadOnlySpan<char> tag, Stack<(string Name, TextLook Before)> open, ref TextLook look, ref int links)
    {
        if (tag.StartsWith("/"))
        {
            if (open.Count == 0 || !tag[1..].SequenceEqual(open.Peek().Name)) return false;
            look = open.Pop().Before;
            return true;
        }
        var equals = tag.IndexOf('=');
        var name = equals < 0 ? tag : tag[..equals];
        var value = equals < 0 ? default : tag[(equals + 1)..].Trim('"');
        if (Read(name, value, look) is not { } changed) return false;
        if (name is "link") changed = changed with { Link = new(links++, value.ToString()) };
        open.Push((name.ToString(), look));
        look = changed;
        return true;
    }

    private static TextLook? Read(ReadOnlySpan<char> name, ReadOnlySpan<char> value, TextLook look) => name switch
    {
        "b" when value.IsEmpty => look with { Bold = true },
        "u" when value.IsEmpty => look with { Underlined = true },
        "s" when value.IsEmpty => look with { Struck = true },
        "unit" when value.IsEmpty => look with { Color = Style.SecondText, Scale = look.Scale / 2 },
        "color" when ReadColor(value) is { } color => look with { Color = color },
        "size" when value.EndsWith("%") && float.TryParse(
            value[..^1], CultureInfo.InvariantCulture, out var percent) && percent is >= 25 and <= 400
            => look with { Scale = percent / 100 },
        "link" when !value.IsEmpty => look,
        _ => null,
    };

    private static Color? ReadColor(ReadOnlySpan<char> value) => value switch
    {
        "red" or "bad" => Style.BadText,
        "green" or "good" => Style.Good,
        "yellow" or "wait" => Style.Wait,
        "white" => Style.Text,
        "second" => Style.SecondText,
        "quiet" => Style.QuietText,
        "go" => Style.Go,
        _ => value.StartsWith("#") && Color.TryParse(value, out var color) ? color : null,
    };
}
