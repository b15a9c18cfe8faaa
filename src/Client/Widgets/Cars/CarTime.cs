using System.Globalization;
using QVX.Cloud.Shared.Data;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A car's time for the quarter mile, alone.</summary>
public sealed class CarTime : UiComponent
{
    private int _asked;

    public Figure Figure { get; } = new() { Role = Style.SmallAmount, Align = Align.MiddleRight };

    public SceneObject Build(RectTransform place) => new("quarter mile") { place, this, Figure };

    public void Set(CarState car) => Show(car, ++_asked).Forget();

    private async Task Show(CarState car, int asked)
    {
        var time = CarFigures.Of(car).QuarterMile ?? await CarFigures.DriveQuarterMile(car);
        if (this.Exists() && asked == _asked) (Figure.Number, Figure.Unit) = (time.ToString("0.00", CultureInfo.CurrentCulture), "s");
    }
}
