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

    /// <summary>The driver and what he sits in.</summary>
    [Authored] public SceneObject Info { get; private set; } = null!;

    /// <summary>What the car is worth.</summary>
    [Authored] public SceneObject Tiers { get; private set; } = null!;
    [Authored] public Label Driver { get; private set; } = null!;
    [Authored] public Label CarName { get; private set; } = null!;
    [Authored] public Label Rating { get; private set; } = null!;
    [Authored] public UIClass CarClass { get; private set; } = null!;

    internal static RectTransform PortraitPlace => Place.At(28, 412, 80, 80);

    /// <param name="isRival">His car is still looked for when the card comes.</param>
    public SceneObject Build(RectTransform place, bool isRival)
    {
        LaneColor = isRival ? Style.Rival : Style.Go;
        (Ground, Wash, Portrait, CarClass) = (new(), new() { IsUpright = true, Radius = 10 }, new(), new());
        Caption = new() { Role = Style.Caption };
        (Driver, CarName, Rating) = (BuildName(Style.Text), BuildModel(), BuildRating(Style.Text));
        Info = BuildInfo("driver", Driver, CarName).With(new SceneObject("portrait") { PortraitPlace, Portrait });
        Tiers = BuildTiers("tiers", Rating, CarClass);
        var card = new SceneObject(isRival ? "rival" : "you")
        {
            place, this, Ground, new SceneObject("wash") { Place.Across(3, 300, 3, 3), Wash },
            new SceneObject("caption") { Place.At(28, 20, 300, 30), Caption, new Localized(isRival ? "lbl_racescr_opponent" : "lbl_racescr_you") },
        };
        var carPlace = Place.At(3, 44, 656, 319);
        if (isRival) card.Add((RandomCarRotator = new()).Build(carPlace));
        else card.Add(new SceneObject("car") { carPlace, (Car = new()) });
        return card.With(Info, Tiers);
    }

    public void ShowPlayer()
    {
        if (Services.Player is not { CurrentCar: { } car, Context: { } player }) return;
        Light(isLit: true);
        Car?.LoadFromAssetRef(car.State.Balance.CarIcon).Forget();
        ShowDriver(player.PlayerId, player.PlayerState.Name ?? "", car.State.Balance, CarCalculation.GetUpgradeRating(car.Id));
    }

    /// <summary>Cars pass, and nobody sits in them yet.</summary>
    public void ShowSearch()
    {
        Info.SetActive(false);
        Tiers.SetActive(false);
        RandomCarRotator!.Play();
    }

    public void ShowRival(DuelRival rival)
    {
        Light(isLit: true);
        Info.SetActive(true);
        Tiers.SetActive(true);
        ShowDriver(rival.Id, rival.Name, rival.Car, rival.Rating);
        RandomCarRotator!.LoadCarAndStop(rival.Car);
    }

    /// <summary>Dark as long as nobody stands there.</summary>
    public void Light(bool isLit)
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
    }

    internal static Label BuildName(Color color) => new() { Role = Style.CardHeadline, Color = color, HasMarkup = false, Fit = TextFit.Shrink };
    internal static Label BuildModel() => new() { Role = Style.Body, Color = Style.SecondText, Fit = TextFit.Shrink };
    internal static Label BuildRating(Color color) => new() { Role = Style.Figure, Color = color, Align = Align.MiddleRight };

    internal static SceneObject BuildInfo(string name, Label title, Label model) => new(name)
    {
        Place.Fill(), new SceneObject("name") { Place.At(128, 400, 320, 58), title }, new SceneObject("model") { Place.At(128, 456, 320, 34), model },
    };

    internal static SceneObject BuildTiers(string name, Label rating, UIClass carClass) =>
        new(name) { Place.Fill(), new SceneObject("rating") { Place.At(430, 412, 130, 56), rating }, carClass.Build(578, 412, 56) };

    private void ShowDriver(string id, string name, CarBalance? car, int rating)
    {
        Portrait.Set(id, name);
        (Driver.Text, CarName.Text) = (name, car is null ? "" : $"{car.Brand.BrandName} {car.CarName}");
        CarClass.Object.SetActive(car is not null);
        Rating.Text = car is null ? "" : Amounts.Write(rating);
        if (car is not null) CarClass.Set(car.CarClass);
    }
}
