using System.Collections.Concurrent;
using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A picture of a character. Each is drawn once in the background and cached; one that is not ready yet fades in later.</summary>
public sealed class CharacterPortrait : Graphic
{
    private const int Width = 360, Height = 400;

    /// <summary>Pixels per unit; 2 is enough for a 4K window.</summary>
    private const int PixelsPerUnit = 2;

    private const float FadeSeconds = .2f;

    private static readonly ConcurrentDictionary<string, Task<Picture>> Drawn = [];

    private float _opacity;

    /// <summary>Name of the character, as in dialogues.</summary>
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

    /// <summary>Returns null while the picture is being drawn.</summary>
    private Picture? Find() => Characters.Has(Character) && Get(Character) is { IsCompletedSuccessfully: true } drawn ? drawn.Result : null;

    private static Task<Picture> Get(string name) => Drawn.GetOrAdd(name, static name => Task.Run(() => Paint(name)));

    /// <summary>Draws a character without the cache. Can be called on any thread.</summary>
    public static Picture Paint(string name) => Picture.Paint(name, Width * PixelsPerUnit, Height * PixelsPerUnit, canvas =>
    {
        canvas.Scale(PixelsPerUnit);
        Characters.Draw(canvas, name);
    });

    [AddressFamily("Characters/")]
    private static SceneObject? Template(string address)
    {
        var name = address["Characters/".Length..];
        if (!Characters.Has(name)) return null;
        _ = Get(name); // starts drawing early, so that the picture is ready when the popup opens
        return new(name) { Place.Middle(Width, Height), new CharacterPortrait { Character = name } };
    }
}
