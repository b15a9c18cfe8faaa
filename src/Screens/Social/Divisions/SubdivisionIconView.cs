using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The medal of a level with a glow behind it: <c>emblem.Build(134, 40, 168)</c></summary>
public sealed class SubdivisionIconView : ScreenView<SubdivisionIconModel>
{
    private Label _level = null!;

    public Image Image { get; } = new();
    public Glow Light { get; } = new();

    public SceneObject Build(float x, float y, float size)
    {
        _level = new() { Role = new(MathF.Round(size * .3f), 900, 75), Align = Align.Center };
        return new("emblem")
        {
            Place.At(x, y, size, size), this, new UiGroup(),
            new SceneObject("light") { Place.Fill(-size * .3f, -size * .25f, -size * .3f, -size * .35f), Light },
            new SceneObject("medal") { Place.Fill(), Image },
            // The middle of the disc, on the icon's grid of 24.
            new SceneObject("level") { Place.At(size * .25f, size * (14.5f / 24 - .2f), size * .5f, size * .4f), _level },
        };
    }

    public override void Repaint(SubdivisionIconModel model)
    {
        Image.LoadFromAssetRef(model.SpriteRef);
        (_level.Text, _level.OwnColor, Light.OwnColor) = (model.Level, model.Color, model.Color.WithAlpha(.32f));
    }
}
