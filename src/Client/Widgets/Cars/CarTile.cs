using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// A tile for a car in a list, 210×168, with its picture, class and name, and below them its condition, remaining workshop time or price:
/// <code>CarTile tile = new(); … tile.Build(Place.Size(210, 168)) … tile.Show(car); tile.ShowOffer(model, cost);</code>
/// </summary>
public sealed class CarTile : UiComponent
{
    private SceneObject _work = null!;
    private readonly Countdown _time = new();
    private readonly UIPrice _price = new();

    public Button Button { get; } = new() { Role = Style.Tile };
    public UICar Car { get; private set; } = null!;
    public UIBasicDurability Condition { get; } = new();

    public SceneObject Build(RectTransform place)
    {
        RawImage icon = new();
        Label name = new() { Role = Style.TileName, Fit = TextFit.Shrink };
        UIClass carClass = new();
        UILockStatus locked = new();
        Car = new() { CarIcon = icon, CarClass = carClass, CarNameTitle = name, LockStatus = locked };
        _work = new("work")
        {
            Line(), new Row { Spacing = 8 },
            new SceneObject("clock") { Place.Size(22, 22), new Image { Sprite = Icon.Clock, Color = Style.Wait } },
            _time.Build(Place.Size(), Style.TinyAmount),
        };
        return new("car")
        {
            place, this, Button, Car,
            new SceneObject("picture") { Place.At(5, 4, 200, 96), icon },
            carClass.Build(13, 12, 34), Car.BuildNftLabel(Place.At(13, 13, 32, 32, Align.TopRight)),
            new SceneObject("name") { Place.At(16, 98, 180, 36), name },
            Condition.BuildMark(Line()), _work, _price.Build(Line(), Style.TinyAmount),
            locked.Build(Line()),
        };
    }

    /// <summary>Builds the tile at the end of a list that leads to more cars.</summary>
    public static SceneObject BuildMore(RectTransform place, Button button)
    {
        button.Role = Style.Tile;
        return new("more")
        {
            place, button,
            new SceneObject("plus") { Place.At(0, 34, 56, 56, Align.TopCenter), new Image { Sprite = Icon.Plus } },
            new SceneObject("title") { Place.At(0, 18, 190, 40, Align.BottomCenter), new Label { Role = Style.TileName, Align = Align.Center, Fit = TextFit.Shrink }, new Localized("lbl_mycars_buy") },
        };
    }

    /// <summary>Shows one of the player's cars.</summary>
    public void Show(CarStateObject car)
    {
        var work = WorkshopJob.Of(car.State);
        Car.Set(car);
        Condition.Set(car.Id);
        if (work is not null) _time.Show(work.End);
        ShowLine(car.State.IsLocked ? null : work is null ? Condition : this, isWork: work is not null);
    }

    /// <summary>Shows a car for sale, locked until the player has reached its class.</summary>
    public void ShowOffer(DealerData.DealerCar offer)
    {
        ShowOffer(offer.Car, offer.Cost);
        if (offer.GetRequiredRace(Services.User.Game) is not null) Car.Lock("");
    }

    /// <summary>Shows a car for sale.</summary>
    public void ShowOffer(CarBalance car, ItemAmount cost)
    {
        Car.Set(car.Id, car, isNft: false, rating: 0);
        Car.Unlock();
        _price.Display(cost);
        ShowLine(_price);
    }

    public void SetChosen(bool isChosen) => Button.IsChosen = isChosen;

    private static RectTransform Line() => Place.At(16, 130, 180, 28);

    private void ShowLine(Component? line, bool isWork = false)
    {
        Condition.Object.SetActive(line == Condition);
        _price.Object.SetActive(line == _price);
        _work.SetActive(isWork && line is not null);
    }
}
