using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Cars of possible rivals pass from right to left, until the one that was found stops.</summary>
public sealed class PvpDuelsRandomCarRotator : UiComponent
{
    private const string CarOneAnim = "CarOne", CarTwoAnim = "CarTwo";
    private const float Way = 664, Seconds = .5f, Passing = .6f;

    private CarBalance[]? _availableCars;
    private CarBalance? _carBalance;
    private bool _isRunning;

    [Authored] public Planimator Animator { get; private set; } = null!;
    [Authored] public RawImage CarOne { get; private set; } = null!;
    [Authored] public RawImage CarTwo { get; private set; } = null!;

    /// <summary>What passes, as long as nobody sits in it.</summary>
    [Authored] public SceneObject Description { get; private set; } = null!;
    [Authored] public Label CarName { get; private set; } = null!;
    [Authored] public Label CarBrandName { get; private set; } = null!;
    [Authored] public Label CarUpgradeRank { get; private set; } = null!;
    [Authored] public UIClass CarClass { get; private set; } = null!;

    /// <param name="window">Where the cars are seen on a lane's card.</param>
    public SceneObject Build(RectTransform window)
    {
        (CarOne, CarTwo, CarClass) = (new(), new(), new());
        (CarName, CarBrandName, CarUpgradeRank) = (LaneCard.BuildName(Style.SecondText), LaneCard.BuildModel(), LaneCard.BuildRating(Style.QuietText));
        Animator = new() { States = { Pass(CarOneAnim, "one", "two"), Pass(CarTwoAnim, "two", "one") } };
        Description = new("description")
        {
            Place.Fill(),
            new SceneObject("nobody")
            {
                LaneCard.PortraitPlace, new Panel { Role = SocialPieces.FactBox },
                new SceneObject("sign") { Place.Middle(40, 40), new Image { Sprite = Icon.User, Color = Style.QuietText } },
            },
            LaneCard.BuildInfo("car", CarName, CarBrandName), LaneCard.BuildTiers("tiers", CarUpgradeRank, CarClass),
        };
        return new("passing")
        {
            Place.Fill(), this, Description,
            new SceneObject("cars")
            {
                window, new Mask(), Animator, new SceneObject("one") { Place.Fill(), new UiGroup(), CarOne },
                new SceneObject("two") { Place.Fill(), new UiGroup(), CarTwo },
            },
        };
    }

    public void Play()
    {
        _carBalance = null; // the last rival's car
        _isRunning = true;
        Description.SetActive(true);
    }

    /// <summary>His driver tells the rest.</summary>
    /// <param name="carBalance">Null when nobody knows it: cars go on passing.</param>
    public void LoadCarAndStop(CarBalance? carBalance)
    {
        Description.SetActive(false);
        if (carBalance is null || _carBalance == carBalance) return;
        _carBalance = carBalance;
        _isRunning = true;
    }

    protected override void Update()
    {
        if (_isRunning && !Animator.Playing && GetNextCar() is { } car) LoadNextCar(car);
    }

    private void LoadNextCar(CarBalance car)
    {
        var (isLast, isSecond) = (car == _carBalance, Animator.IsCurrentState(CarOneAnim));
        var image = isSecond ? CarTwo : CarOne;
        image.LoadFromAssetRef(car.CarIcon).Forget();
        image.Color = Color.White.WithAlpha(isLast ? 1 : Passing);
        (CarName.Text, CarBrandName.Text, CarUpgradeRank.Text) = (car.CarName, car.Brand.BrandName, Amounts.Write(CarCalculation.CalculateDefaultUpgradeRating(car)));
        CarClass.Set(car.CarClass);
        _isRunning = !isLast;
        Animator.Play(isSecond ? CarTwoAnim : CarOneAnim);
    }

    private CarBalance? GetNextCar()
    {
        if (_carBalance is not null) return _carBalance;
        _availableCars ??= Array.FindAll(Services.Player.Context?.GameBalance.Cars ?? [], static car => !car.Hide);
        return _availableCars is [] ? null : _availableCars[Random.Shared.Next(_availableCars.Length)];
    }

    private static PlanimatorState Pass(string name, string comes, string goes) => Motion.State(name,
        [new(comes, Animated.ShiftX, Way, 0, Seconds, Ease.Both)], [new(goes, Animated.ShiftX, 0, -Way, Seconds, Ease.Both)]);
}
