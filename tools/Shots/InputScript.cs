using System.Globalization;
using System.Numerics;
using Vantra;

namespace Shots;

/// <summary>Input at given times. Positions are pixels of the picture from its top left corner, as image viewers show them.</summary>
internal sealed class InputScript
{
    private const double DragSeconds = .2;

    private List<(double At, Func<float, InputEvent> Event)> _events = [];

    /// <param name="text">"0.5 click 960 540; 1 type hello": times in seconds with an input each, separated by ";".</param>
    public static InputScript Parse(string text)
    {
        var script = new InputScript();
        foreach (var line in text.Split([';', '\n'], StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            try { script.Add(Options.Number(words[0]), words[1], words[2..]); }
            catch (Exception e) when (e is IndexOutOfRangeException or FormatException or ArgumentException)
            {
                throw new FormatException($"Invalid input in the script: \"{line}\".");
            }
        }
        script._events = [.. script._events.OrderBy(e => e.At)]; // a stable sort: input at the same time keeps its order
        return script;
    }

    /// <summary>Returns the input from a time (inclusive) up to another (exclusive).</summary>
    public IEnumerable<InputEvent> Between(double from, double to, float pictureHeight) =>
        _events.Where(e => e.At >= from && e.At < to).Select(e => e.Event(pictureHeight));

    private void Add(double at, string what, string[] words)
    {
        switch (what)
        {
            case "move":
                Pointer(at, words, InputEvent.Move);
                break;
            case "down":
                Pointer(at, words, place => InputEvent.Down(place));
                break;
            case "up":
                Pointer(at, words, place => InputEvent.Up(place));
                break;
            case "click":
                Pointer(at, words, InputEvent.Move);
                Pointer(at, words, place => InputEvent.Down(place));
                Pointer(at + .1, words, place => InputEvent.Up(place));
                break;
            case "drag":
                var (from, to) = (Place(words), Place(words[2..]));
                Pointer(at, from, place => InputEvent.Down(place));
                for (var share = 0f; share <= 1; share += .1f)
                    Pointer(at + DragSeconds * share, Vector2.Lerp(from, to, share), InputEvent.Move);
                Pointer(at + DragSeconds * 1.1, to, place => InputEvent.Up(place));
                break;
            case "wheel":
                Pointer(at, words, InputEvent.Move);
                _events.Add((at, _ => InputEvent.Wheel(new(0, Number(words[2])))));
                break;
            case "key":
                var key = Enum.Parse<Key>(words[0], ignoreCase: true);
                _events.Add((at, _ => InputEvent.Press(key)));
                _events.Add((at + .1, _ => InputEvent.Release(key)));
                break;
            case "hold":
                var held = Enum.Parse<Key>(words[0], ignoreCase: true);
                _events.Add((at, _ => InputEvent.Press(held)));
                _events.Add((at + Number(words[1]), _ => InputEvent.Release(held)));
                break;
            case "pad":
                Pad(at, Enum.Parse<PadButton>(words[0], ignoreCase: true), words.Length > 1 ? Number(words[1]) : .1);
                break;
            case "type":
                _events.Add((at, _ => InputEvent.Type(string.Join(' ', words))));
                break;
            default:
                throw new FormatException();
        }
    }

    private void Pad(double at, PadButton button, double seconds)
    {
        _events.Add((at, _ => new(InputKind.PadDown) { PadButton = button }));
        _events.Add((at + seconds, _ => new(InputKind.PadUp) { PadButton = button }));
    }

    private void Pointer(double at, string[] words, Func<Vector2, InputEvent> make) => Pointer(at, Place(words), make);

    private void Pointer(double at, Vector2 place, Func<Vector2, InputEvent> make) =>
        _events.Add((at, height => make(new(place.X, height - place.Y))));

    private static Vector2 Place(string[] words) => new(Number(words[0]), Number(words[1]));

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
