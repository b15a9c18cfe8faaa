using System.Collections.Concurrent;
using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A person of the strip. Each is drawn once, beside the game, and kept.</summary>
public sealed class CharacterPortrait : Graphic
{
    private const int Width = 360, Height = 400;

    /// <summary>Pixels for a unit: enough for a window of 4K.</summary>
    private const int Finer = 2;

    private static readonly ConcurrentDictionary<string, Task<Picture>> Drawn = [];

    /// <summary>Name of the person, as dialogues use it.</summary>
    [Authored] public string Character { get; set => SetPaint(ref field, value); } = "";

    protected override void Draw(Painter painter, SKRect box)
    {
        if (Characters.Has(Character)) Get(Character).Result.Draw(painter, box, tint: null);
    }

    private static Task<Picture> Get(string name) => Drawn.GetOrAdd(name, static name => Task.Run(() => Paint(name)));

    private static Picture Paint(string name) => Picture.Paint(name, Width * Finer, Height * Finer, canvas =>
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
