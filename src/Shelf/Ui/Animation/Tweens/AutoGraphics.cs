using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public enum ColorAlgorithm
{
    /// <summary>The colours as they are.</summary>
    Replace = 0,

    /// <summary>On top of what the graphic had at the start.</summary>
    Add = 1,

    /// <summary>As a tint of what the graphic had at the start.</summary>
    Multiply = 2,
}

/// <summary>Colours a graphic. An easing beyond 0 and 1 stops at the colours.</summary>
public sealed class AutoColor : AutoAnimation<Color>
{
    private Color _original = Color.White;

    public AutoColor() => (From, To) = (Color.White, Color.Black);

    [Authored(Optional = true)] public Graphic? Target { get; set; }

    /// <summary>The start colour is taken from here.</summary>
    [Authored(Optional = true)] public Graphic? GrabColorFrom { get; set; }

    /// <summary>The colour is taken, but opaque.</summary>
    [Authored] public bool IgnoreAlpha { get; set; }
    [Authored] public ColorAlgorithm Algorithm { get; set; }

    public override Color Current
    {
        get => Colored.Color;
        set => Colored.Color = value;
    }

    private Graphic Colored => Target ??= Get<Graphic>()!;

    protected override void OnStart()
    {
        if (GrabColorFrom is { } source) From = IgnoreAlpha ? source.Color.WithAlpha(1) : source.Color;
        _original = Current;
        base.OnStart();
    }

    protected override void Apply(float lerp01) => Current = Color.Lerp(Mixed(From), Mixed(To), lerp01);

    private Color Mixed(Color color) => Algorithm switch
    {
        ColorAlgorithm.Add => _original + color,
        ColorAlgorithm.Multiply => _original * color,
        _ => color,
    };
}

/// <summary>Moves the window of a sprite over its mesh.</summary>
public sealed class AutoUV : AutoAnimation<Area>
{
    [Authored(Optional = true)] public MeshImage? Target { get; set; }

    public override Area Current
    {
        get => Shown.SpriteRect;
        set => Shown.SpriteRect = value;
    }

    private MeshImage Shown => Target ??= Get<MeshImage>()!;

    protected override void Apply(float lerp01) =>
        Current = new(From.Min + (To.Min - From.Min) * lerp01, From.Size + (To.Size - From.Size) * lerp01);
}
