using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A sprite with its own name that reuses another one's drawing.</summary>
internal sealed class NamedSprite : Sprite
{
    private readonly Sprite _drawing;

    public NamedSprite(string name, Sprite drawing) => (Name, _drawing) = (name, drawing);

    public Color? Tint { get; init; }
    public override float Aspect => _drawing.Aspect;

    public override void Draw(Painter painter, SKRect box, Color? tint) => _drawing.Draw(painter, box, tint ?? Tint);
}
