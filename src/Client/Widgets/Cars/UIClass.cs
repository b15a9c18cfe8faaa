using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The slanted badge with a car's class: <c>new UIClass().Build(352, 28, 56)</c>.</summary>
public sealed class UIClass : UiComponent
{
    public Badge Badge { get; private set; } = null!;

    /// <param name="size">Width and height: 34 on a tile, 56 on a card.</param>
    public SceneObject Build(float x, float y, float size)
    {
        Badge = new() { TextRole = Style.ClassFor(size) };
        return new("class") { Place.At(x, y, size, size), this, Badge };
    }

    public void Set(CarClassBalance carClass)
    {
        Badge.Text = carClass.TitleId;
        Badge.Color = Color.TryParse(carClass.Color, out var color) ? color : Color.Black;
    }
}
