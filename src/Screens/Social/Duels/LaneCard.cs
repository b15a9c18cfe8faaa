using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The card of one of the two lanes before a duel, 662×520: the car, its driver and its rating.</summary>
public sealed class LaneCard : UiComponent
{
    private const float Faint = .14f;

    private readonly Panel _ground = new();
    private readonly Gradient _wash = new() { IsUpright = true, Radius = 10 };
    private Color _laneColor;
    private Label _rating = null!;

    public Label Caption { get; } = new() { Role = Style.Caption };

    /// <summary>Only on the player's own card.</summary>
    public UICar? Car { get; private set; }
    public PvpDuelsRandomCarRotator? RandomCarRotator { get; private set; }
    public PlayerAvatar Portrait { get; } = new();

    /// <summary>The driver and the name of their car.</summary>
    public SceneObject Info { get; private set; } = null!;

    /// <summary>The rating and the class of the car.</summary>
    public SceneObject Tiers { get; private set; } = null!;
    public Label Driver { get; private set; } = null!;
    public Label CarName { get; private set; } = null!;
    public UIClass CarClass { get; } = new();

    internal static RectTransform PortraitPlace => Place.At(28, 412, 80, 80);

    /// <param name="isRival">Whether it is the rival's card, which at first shows the search for them.</param>
    public SceneObject Build(RectTransform place, bool isRival)
    {
        _laneColor = isRival ? Style.Rival : Style.Go;
        (Driver, CarName, _rating) = (BuildName(Style.Text), BuildModel(), BuildRating(Style.Text));
        Info = BuildInfo("driver", Driver, CarName).With(new SceneObject("portrait") { PortraitPlace, Portrait });
        Tiers = BuildTiers("tiers", _rating, CarClass);
        var card = new SceneObject(isRival ? "rival" : "you")
        {
            place, this, _ground, new SceneObject("wash") { Place.Across(3, 300, 3, 3), _wash },
            new SceneObject("caption") { Place.At(28, 20, 300, 30), Caption, new Localized(isRival ? "lbl_racescr_opponent" : "lbl_racescr_you") },
        };
        var carPlace = Place.At(3, 44, 656, 319);
        if (isRival) card.Add((RandomCarRotator = new()).Build(carPlace));
        else
        {
            RawImage picture = new();
            card.Add(new SceneObject("car") { carPlace, picture, (Car = new() { CarIcon = picture }) });
        }
        return card.With(Info, Tiers);
    }

    public void ShowPlayer()
    {
        if (Services.User is not { CurrentCar: { } car, GameContext: { } player }) return;
        Light(isLit: true);
        Car?.Set(car);
        ShowDriver(player.PlayerId, player.PlayerState.Name ?? "", car.State.Balance, CarCalculation.GetUpgradeRating(car.Id));
    }

    /// <summary>Shows passing cars without a driver.</summary>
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
        RandomCarRotator!.LoadCarAndStop(rival);
    }

    /// <summary>Lights the lane, or darkens it while there is no driver.</summary>
    public void Light(bool isLit)
    {
        var edge = isLit ? _laneColor : Color.White.WithAlpha(Faint);
        _ground.Role = BoxStyle.Gradient(Color.Parse("#121721"), Style.Ink) with
        {
            Radius = 12,
            Edge = 3,
            EdgeColor = edge,
            Glow = isLit ? _laneColor.WithAlpha(.16f) : Color.Clear,
            GlowSize = 48,
        };
        (_wash.First, _wash.Second) = (isLit ? _laneColor.WithAlpha(.10f) : Color.Clear, _laneColor.WithAlpha(0));
        Caption.Color = isLit ? _laneColor : Style.SecondText;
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
        _rating.Text = car is null ? "" : Amounts.Format(rating);
        if (car is not null) CarClass.Set(car.CarClass);
    }
}
