using SkiaSharp;

namespace Vantra.Ui;

/// <summary>Shows the key, or the gamepad's button, for the action beside it.</summary>
public sealed class KeyLabel : Graphic, IHasContentSize, IHasText
{
    private static readonly BoxStyle Cap = new() { Fill = Style.Raised, Radius = 6, Edge = 1.5f, EdgeColor = Color.White.WithAlpha(.22f) };

    private readonly KeyName _name = new() { Style = Style.Tag with { Size = 18 } };

    [Authored] public string Text { get => _name.Key; set { _name.Key = value; MarkLayout(); } }

    /// <inheritdoc cref="KeyName.Button"/>
    [Authored(Optional = true)] public PadButton? PadButton { get => _name.Button; set { _name.Button = value; MarkLayout(); } }

    /// <inheritdoc cref="KeyName.IsTrigger"/>
    [Authored] public bool IsTrigger { get => _name.IsTrigger; set { _name.IsTrigger = value; MarkLayout(); } }

    /// <summary>Whether it is only shown for gamepads, because keyboards reach the same with the arrow keys.</summary>
    [Authored] public bool IsForPadOnly { get; set; }

    public float ContentWidth => IsForPadOnly && !_name.IsOfPad ? 0 : MathF.Max(32, _name.Width + 22);
    public float ContentHeight(float width) => 32;

    /// <inheritdoc cref="KeyName.ShowFor"/>
    public void ShowFor(PadMake? pad)
    {
        _name.ShowFor(pad);
        MarkLayout();
    }

    protected internal override void Update()
    {
        if (_name.Follow()) MarkLayout();
    }

    protected internal override void Draw(Painter painter, SKRect box)
    {
        if (IsForPadOnly && !_name.IsOfPad) return;
        painter.Box(Cap, box);
        _name.Draw(painter, box);
    }

    protected override void OnDestroyed()
    {
        _name.Dispose();
        base.OnDestroyed();
    }
}
