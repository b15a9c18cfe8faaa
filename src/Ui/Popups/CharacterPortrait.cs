using System.Collections.Concurrent;
using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A person of the strip. Each is drawn once, beside the game, and kept; who is not there yet comes out of the dark when he is.</summary>
public sealed class CharacterPortrait : Graphic
{
    private const int Width = 360, Height = 400;

    /// <summary>Pixels for a unit: enough for a window of 4K.</summary>
    private const int Finer = 2;

    private const float FadeSeconds = .2f;

    private static readonly ConcurrentDictionary<string, Task<Picture>> Drawn = [];

    private float _opacity;

    /// <summary>Name of the person, as dialogues use it.</summary>
    [Authored] public string Character { get; set => SetPaint(ref field, value); } = "";

    protected override void OnEnable()
    {
        base.OnEnable();
        _opacity = Find() is null ? 0 : 1;
    }

    protected override void Update()
    {
        if (_opacity >= 1 || Find() is null) return;
        _opacity = MathF.Min(_opacity + GameTime.UnscaledDelta / FadeSeconds, 1);
        MarkPaint();
    }

    protected override void Draw(Painter painter, SKRect box)
    {
        if (_opacity > 0) Find()?.Draw(painter, box, Color.White.WithAlpha(_opacity));
    }

    /// <summary>Null while he is being drawn.</summary>
    private Picture? Find() => Characters.Has(Character) && Get(Character) is { IsCompletedSuccessfully: true } drawn ? drawn.Result : null;

    private static Task<Picture> Get(string name) => Drawn.GetOrAdd(name, static name => Task.Run(() => Paint(name)));

    /// <summary>Draws a person anew, on any thread.</summary>
    public static Picture Paint(string name) => Picture.Paint(name, Width * Finer, Height * Finer, canvas =>
    {
        canvas.Scale(Finer);
        Characters.Draw(canvas, name);
    });

    [AddressFamily("Characters/")]
    private static SceneObject? Template(string address)
    {
        var name = address["Characters/".Length..];
        if (!Characters.Has(name)) return null;
        _ = Get(name); // it is there when the popup comes up
        return new(name) { Place.Middle(Width, Height), new CharacterPortrait { Character = name } };
    }
}
