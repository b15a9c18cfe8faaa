using Vantra;
using Vantra.Ui;
using static QVX.UI.CarParameterModel;

namespace QVX.UI;

/// <summary>All figures of a car on a panel of 436×536.</summary>
public sealed class CarParametersView : UiComponent
{
    [Authored] public List<CarParameterView> Views { get; } = [];

    public SceneObject Build(RectTransform place)
    {
        var panel = new SceneObject("figures") { place, this, new Panel(), new SceneObject("line") { Place.At(28, 452, 380, 1.5f), new Image { Color = Style.Track } } };
        foreach (var stat in Enum.GetValues<Stat>())
        {
            CarParameterView view = new();
            panel.Add(stat == Stat.Rating ? view.BuildRating(460) : view.Build(stat, 24 + 70 * (int)stat));
            Views.Add(view);
        }
        return panel;
    }

    public void Repaint(CarParametersModel model)
    {
        for (var i = 0; i < Views.Count; i++) Views[i].Repaint(model.Parameters[i]);
    }
}
