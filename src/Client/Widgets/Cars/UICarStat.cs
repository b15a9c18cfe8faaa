using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A figure of a car: number and unit, and below them what it is.</summary>
public sealed class UICarStat : UiComponent
{
    [Authored] public Figure Figure { get; private set; } = null!;

    public SceneObject Build(float x, float y)
    {
        Figure = new();
        return new("figure") { Place.At(x, y, 190, 80), this, Figure, new Localized() };
    }

    /// <param name="titleId">A key.</param>
    public void Set(string titleId, string text, string unit = "")
    {
        Get<Localized>()!.Set(titleId);
        (Figure.Number, Figure.Unit) = (text, unit);
    }
}
