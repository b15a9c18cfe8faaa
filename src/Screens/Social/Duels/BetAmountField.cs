using System.Numerics;
using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Lets keys change the amount between minus and plus: it gets the focus, and left and right step it.</summary>
public sealed class BetAmountField : Control
{
    /// <summary>Raised with −1 or 1.</summary>
    public event Action<int>? Stepped;

    protected override bool Steer(Vector2 direction, bool isFar)
    {
        if (direction.X == 0 || !IsUsable) return false;
        Stepped.Fire(MathF.Sign(direction.X));
        return true;
    }

    protected override void Draw(Painter painter, SKRect box)
    {
        if (!HasFocusRing) return;
        box.Inflate(4, 4);
        painter.Outline(box, Vantra.Color.White, 3, 12, isSlanted: false);
    }
}
