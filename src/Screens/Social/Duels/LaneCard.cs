using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>One of the two lanes before a duel, 662×520: the car, who drives it, and what it is worth.</summary>
public sealed class LaneCard : UiComponent
{
    private const float Faint = .14f;

    [Authored] public Panel Ground { get; private set; } = null!;
    [Authored] public Gradient Wash { get; private set; } = null!;
    [Authored] public Label Caption { get; private set; } = null!;
    [Authored] public Color LaneColor { get; private set; }
    [Authored(Optional = true)] public RawImage? Car { get; private set; }
    [Authored(Optional = true)] public PvpDuelsRandomCarRotator? RandomCarRotator { get; private set; }
    [Authored] public Portrait Portrait { get; private set; } = null!;
    [Authored] public SceneObject Nobody { get; private set; } = null!;
    [Authored] public Label Driver { get; private set; } = null!;
    [Authored] public Label CarName { get; private set; } = null!;
    [Authored] public Label Rating { get; private set; } = null!;
    [Authored] public UIClass CarClass { get; private set; } = null!;

    /// <param name="isRival">His car is still looked for when the card comes.</param>
    public SceneObject Build(RectTransform place, bool isRival)
    {
        LaneColor = isRival ? Style.Rival : Style.Go;
        (Ground, Wash, Portrait, CarClass) = (new(), new() { IsUpright = true, Radius = 10 }, new(), new());
        Caption = new() { Role = Style.Caption };
        (Driver, CarName) = (new() { Role = Style.CardHeadline, HasMarkup = false, Fit = TextFit.Shrink },
            new() { Role = Style.Body, Color = Style.SecondText, Fit = TextFit.Shrink });
        Rating = new() { Role = Style.Figure, Align = Align.MiddleRight };
        Nobody = new("nobody", active: false)
        {
            Place.At(28, 412, 80, 80), new Panel { Role = SocialPieces.FactBox },
            new SceneObject("sign") { Place.Middle(40, 40), new Image { Sprite = Icon.User, Color = Style.QuietText } },
        };
        var card = new SceneObject(isRival ? "rival" : "you")
        {
            place, this, Ground, new SceneObject("wash") { Place.Across(3, 300, 3, 3), Wash },
            new SceneObject("caption") { Place.At(28, 20, 300, 30), Caption, new Localized(isRival ? "lbl_racescr_opponent" : "lbl_racescr_you") },
        };
        var carPlace = Place.At(3, 44, 656, 319);
        if (isRival) card.Add((RandomCarRotator = new()).Build(carPlace));
        else card.Add(new SceneObject("car") { carPlace, (Car = new()) });
        return card.With(
            new SceneObject("portrait") { Place.At(28, 412, 80, 80), Portrait }, Nobody,
            new SceneObject("driver") { Place.At(128, 400, 320, 58), Driver }, new SceneObject("model") { Place.At(128, 456, 320, 34), CarName },
            new SceneObject("rating") { Place.At(430, 412, 130, 56), Rating }, CarClass.Build(578, 412, 56));
    }

    public void ShowPlayer()
    {
        if (Services.Player is not { CurrentCar: { } car, Context: { } player }) return;
        Light(isLit: true);
        Car?.LoadFromAssetRef(car.State.Balance.CarIcon).Forget();
        ShowDriver(player.PlayerId, player.PlayerState.Name ?? "", car.State.Balance, CarCalculation.GetUpgradeRating(car.Id));
    }

    public void ShowRival(DuelRival rival)
    {
        Light(isLit: true);
        ShowDriver(rival.Id, rival.Name, rival.Car, rival.Rating);
        if (rival.Car is not null) RandomCarRotator!.LoadCarAndStop(rival.Car);
    }

    /// <summary>Cars pass, and nobody sits in them yet.</summary>
    public void ShowSearch()
    {
        Light(isLit: false);
        Portrait.Object.SetActive(false);
        Nobody.SetActive(true);
        RandomCarRotator!.Play();
    }

    protected override void OnWake()
    {
        if (RandomCarRotator is not null) RandomCarRotator.Shown += car =>
        {
            if (!Nobody.ActiveSelf) return;
            (Driver.Text, CarName.Text) = (car.CarName, car.Brand.BrandName);
            ShowCar(car, CarCalculation.CalculateDefaultUpgradeRating(car));
        };
    }

    private void ShowDriver(string id, string name, CarBalance? car, int rating)
    {
        Nobody.SetActive(false);
        Portrait.Object.SetActive(true);
        Portrait.Set(id, name);
        (Driver.Text, CarName.Text) = (name, car is null ? "" : $"{car.Brand.BrandName} {car.CarName}");
        ShowCar(car, rating);
    }

    private void ShowCar(CarBalance? car, int rating)
    {
        CarClass.Object.SetActive(car is not null);
        Rating.Text = car is null ? "" : Amounts.Write(rating);
        if (car is not null) CarClass.Set(car.CarClass);
    }

    private void Light(bool isLit)
    {
        var edge = isLit ? LaneColor : Color.White.WithAlpha(Faint);
        Ground.Role = BoxStyle.Gradient(Color.Parse("#121721"), Style.Ink) with
        {
            Radius = 12,
            Edge = 3,
            EdgeColor = edge,
            Glow = isLit ? LaneColor.WithAlpha(.16f) : Color.Clear,
            GlowSize = 48,
        };
        (Wash.First, Wash.Second) = (isLit ? LaneColor.WithAlpha(.10f) : Color.Clear, LaneColor.WithAlpha(0));
        Caption.Color = isLit ? LaneColor : Style.SecondText;
        Driver.Color = isLit ? Style.Text : Style.SecondText;
        Rating.Color = isLit ? Style.Text : Style.QuietText;
    }
}
