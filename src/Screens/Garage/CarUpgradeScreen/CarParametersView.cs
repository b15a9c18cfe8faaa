using System.Globalization;
using Vantra;
using Vantra.Ui;
using static QVX.UI.CarParameterModel;

namespace QVX.UI;

/// <summary>All figures of a car on a panel of 436×536.</summary>
public sealed class CarParametersView : UiComponent
{
    private readonly NumberLabel _quarterMile = new() { Align = Align.MiddleRight };
    private int _requestId;

    public List<CarParameterView> Views { get; } = [];

    public SceneObject Build(RectTransform place)
    {
        var panel = new SceneObject("figures") { place, this, new Panel(), new SceneObject("line") { Place.At(28, 390, 380, 1.5f), new Image { Color = Style.Track } } };
        foreach (var stat in Enum.GetValues<Stat>())
        {
            CarParameterView view = new();
            panel.Add(stat == Stat.Rating ? view.BuildRating(464) : view.Build(stat, 20 + 61 * (int)stat));
            Views.Add(view);
        }
        panel.Add(new SceneObject("quarter mile")
        {
            Place.At(28, 400, 380, 60),
            new SceneObject("name") { Place.At(0, 0, 170, 60), new Label { Role = Style.PanelCaption, Color = Style.SecondText, Fit = TextFit.Shrink }, new Localized("lbl_quarter_mile") },
            new SceneObject("value") { Place.At(0, 0, 280, 60, Align.TopRight), _quarterMile },
        });
        return panel;
    }

    public void Repaint(CarParametersModel model)
    {
        for (var i = 0; i < Views.Count; i++) Views[i].Repaint(model.Parameters[i]);
        ShowQuarterMile(model, ++_requestId).Forget();
    }

    /// <summary>Shows the time and the gain once they are known: simulating each run takes a moment. Until then, those of another car or part must not stay.</summary>
    private async Task ShowQuarterMile(CarParametersModel model, int requestId)
    {
        var (now, then) = model.DriveQuarterMile();
        if (!now.IsCompleted) _quarterMile.Number = "–";
        if (!then.IsCompleted) _quarterMile.Gain = "";
        var time = await now;
        if (!this.Exists() || requestId != _requestId) return;
        (_quarterMile.Number, _quarterMile.Unit) = (time.ToString("0.00", CultureInfo.CurrentCulture), "s");
        var gain = MathF.Round(await then, 2) - MathF.Round(time, 2);
        if (!this.Exists() || requestId != _requestId) return;
        _quarterMile.Gain = MathF.Abs(gain) < .005f ? "" : gain.ToString("+0.00;-0.00", CultureInfo.CurrentCulture);
    }
}
