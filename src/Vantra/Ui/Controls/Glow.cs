using SkiaSharp;

namespace Vantra.Ui;

/// <summary>A soft round light behind something that was won or chosen, or is new: full in the middle, gone at the edge of its box.</summary>
public sealed class Glow : Graphic
{
    // A bell curve, so that no edge is visible.
    private static readonly float[] Places = [0, .15f, .3f, .45f, .6f, .75f, .9f, 1];
    private static readonly float[] Strengths = [1, .93f, .74f, .51f, .29f, .13f, .02f, 0];

    private SKShader? _shader;
    private Color _madeFor;

    protected internal override void Draw(Painter painter, SKRect box)
    {
        if (_shader is null || _madeFor != Color)
        {
            _shader?.Dispose();
            _madeFor = Color;
            _shader = SKShader.CreateRadialGradient(
                new(0, 0), 1, Array.ConvertAll(Strengths, strength => Color.ToSkia(strength)), Places, SKShaderTileMode.Clamp);
        }
        painter.Shade(_shader, new(-1, -1, 1, 1), box);
    }

    protected override void OnDestroyed()
    {
        _shader?.Dispose();
        base.OnDestroyed();
    }
}
