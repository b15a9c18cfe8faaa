using System.Globalization;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tools;

/// <summary>Selects a car, with arrows to the previous and the next one.</summary>
internal sealed class CarPicker : UiComponent
{
    private IReadOnlyList<CarBalance> _cars = [];
    private int _index;

    [Authored] public required Label CarName { get; init; }
    [Authored] public required Badge Class { get; init; }
    [Authored] public required Label Facts { get; init; }

    public string Chosen => _cars[_index].AssetName;

    public event Action<string>? Picked;

    public void Show(IReadOnlyList<CarBalance> cars, string chosen)
    {
        _cars = cars;
        _index = Math.Max(0, cars.Select(car => car.AssetName).ToList().IndexOf(chosen));
        Refresh();
    }

    public void Step(int by)
    {
        if (_cars.Count == 0) return;
        _index = (_index + by + _cars.Count) % _cars.Count;
        Refresh();
        Picked?.Invoke(Chosen);
    }

    private void Refresh()
    {
        var car = _cars[_index];
        CarName.Text = $"{car.Brand.BrandName} {car.CarName}";
        Class.Text = car.CarClass.TitleId;
        Class.Color = Color.Parse(car.CarClass.Color);
        Facts.Text = Locales.Localize("lbl_quick_quarter", car.QuarterMileTime.ToString("0.00", CultureInfo.InvariantCulture));
    }

    /// <param name="edge">The lane's colour.</param>
    public static SceneObject Build(string title, Color edge, float y, out CarPicker picker)
    {
        Label name = new() { Role = Style.CardHeadline, Fit = TextFit.Shrink }, facts = new() { Role = Style.Note, Color = Style.SecondText };
        var badge = new Badge();
        var own = picker = new() { CarName = name, Class = badge, Facts = facts };
        return new("car")
        {
            Place.OnScreen(64, y, 662, 184),
            new Panel(),
            own,
            new SceneObject("edge") { Place.At(0, 0, 8, 184), new Image { Color = edge } },
            new SceneObject("title") { Place.At(40, 24, 400, 28), new Label { Role = Style.Caption, Color = Style.SecondText }, new Localized(title) },
            new SceneObject("name")
            {
                Place.At(40, 62, 440, 56),
                new Row { Spacing = 20 },
                new SceneObject("text") { name },
                new SceneObject("class") { Place.Size(0, 42), badge },
            },
            new SceneObject("facts") { Place.At(40, 126, 440, 32), facts },
            Arrow("previous", 500, Icon.Back, -1),
            Arrow("next", 576, Icon.Forward, 1),
        };

        SceneObject Arrow(string label, float x, Sprite icon, int by)
        {
            var button = new Button { Role = Style.Tool, Icon = icon };
            button.Clicked += () => own.Step(by);
            return new(label) { Place.At(x, 60, 64, 64), button };
        }
    }
}
