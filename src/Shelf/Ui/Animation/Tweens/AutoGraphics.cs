using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public enum ColorAlgorithm
{
    /// <summary>The colours as they are.</summary>
    Replace = 0,

    /// <summary>Adds the colours to the graphic's original colour.</summary>
    Add = 1,

    /// <summary>Multiplies the graphic's original colour.</summary>
    Multiply = 2,
}

/// <summary>Animates the colour of a graphic. Easing that overshoots is clamped to the two colours.</summary>
public sealed class AutoColor : AutoAnimation<Color>
{
    private Color _original = Color.White;

    public AutoColor() => (From, To) = (Color.White, Color.Black);

    [Authored(Optional = true)] public Graphic? Target { get; set; }

    /// <summary>Copies the start colour from this graphic.</summary>
    [Authored(Optional = true)] public Graphic? GrabColorFrom { get; set; }

    /// <summary>Makes the copied colour opaque.</summary>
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

/// <summary>Animates the part of a sprite that a mesh shows.</summary>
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
