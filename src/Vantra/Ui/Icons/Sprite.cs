using SkiaSharp;

namespace Vantra.Ui;

/// <summary>Something to be shown in a box: an <see cref="Icon"/> or a <see cref="Picture"/>.</summary>
public abstract class Sprite : EngineObject
{
    /// <summary>Width over height.</summary>
    public virtual float Aspect => 1;

    /// <param name="tint">Null for the sprite's own colours. Icons without colours then have that of the text.</param>
    public abstract void Draw(Painter painter, SKRect box, Color? tint);
}
