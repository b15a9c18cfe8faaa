using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A figure of a car with its unit, above a caption.</summary>
public sealed class UICarStat : UiComponent
{
    public NumberLabel Figure { get; } = new();

    public SceneObject Build(float x, float y) => new("figure") { Place.At(x, y, 190, 80), this, Figure, new Localized() };

    /// <param name="titleId">Localization key.</param>
    public void Set(string titleId, string text, string unit = "")
    {
        Get<Localized>()!.Set(titleId);
        (Figure.Number, Figure.Unit) = (text, unit);
    }
}
