using QVX.Cloud.Shared.Data;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A label with a car's quarter-mile time.</summary>
public sealed class QuarterMileLabel : UiComponent
{
    private int _request;

    public NumberLabel Figure { get; } = new() { Role = Style.SmallAmount, Align = Align.MiddleRight };

    public SceneObject Build(RectTransform place) => new("quarter mile") { place, this, Figure };

    public void Set(CarState car) => Show(car, ++_request).Forget();

    private async Task Show(CarState car, int request)
    {
        var time = CarFigures.Of(car).QuarterMile;
        if (time is null)
        {
            var run = CarFigures.SimulateQuarterMile(car);
            if (!run.IsCompleted) Figure.Number = "–"; // otherwise the previous car's time would stay until then
            time = await run;
        }
        if (this.Exists() && request == _request) (Figure.Number, Figure.Unit) = ($"{time:0.00}", "s");
    }
}
