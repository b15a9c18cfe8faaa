using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// The player's current car on the screens before a race, 436×136. Updates itself:
/// <code>new DrivenCarPanel().Build(Place.Left(144, 136))</code>
/// </summary>
public sealed class DrivenCarPanel : CurrentCarPanel
{
    public SceneObject Build(RectTransform place)
    {
        UIBrand brand = new();
        UIClass carClass = new();
        UIUpgradeRank rank = new();
        Label name = new() { Role = Style.CardHeadline, Fit = TextFit.Shrink };
        Car = new() { CarBrand = brand, CarClass = carClass, CarUpgradeRank = rank, CarNameTitle = name };
        Content = new("panel")
        {
            new Panel(), Car,
            brand.Build(Place.At(28, 18, 200, 24)), new SceneObject("name") { Place.At(28, 38, 220, 54), name },
            rank.Build(Place.At(220, 34, 116, 52), Style.Amount), carClass.Build(356, 34, 52), Condition.BuildLine(28, 94, 380),
        };
        return new("driven car") { place, this, Content };
    }
}
