using QVX.Cloud.Shared.Utilities;
using QVX.SerializationData.Balance.Impl;
using Util;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows passing cars of possible rivals, until the car of the rival who was found stops.</summary>
public sealed class PvpDuelsRandomCarRotator : UiComponent
{
    private const string CarOneAnim = "CarOne", CarTwoAnim = "CarTwo";
    private const float Travel = 664, Seconds = .5f, PassingOpacity = .6f;

    private readonly Planimator _animator = new() { States = { Pass(CarOneAnim, "one", "two"), Pass(CarTwoAnim, "two", "one") } };
    private readonly UICar _carOne = new() { CarIcon = new() }, _carTwo = new() { CarIcon = new() };

    /// <summary>Describes the passing car while no rival is found.</summary>
    private SceneObject _description = null!;
    private Label _carBrandName = null!;
    private Label _carUpgradeRank = null!;

    private CarBalance[]? _availableCars;
    private DuelRival? _rival;

    /// <summary>The car that is moving in. It is described only from the middle of the way: until then, the previous one is more visible.</summary>
    private CarBalance? _coming;
    private float _secondsMoving;
    private bool _isRunning;

    public Label CarName { get; private set; } = null!;
    public UIClass CarClass { get; } = new();

    /// <param name="window">The part of a lane's card in which the cars are visible.</param>
    public SceneObject Build(RectTransform window)
    {
        (CarName, _carBrandName, _carUpgradeRank) = (LaneCard.BuildName(Style.SecondText), LaneCard.BuildModel(), LaneCard.BuildRating(Style.QuietText));
        _description = new("description")
        {
            Place.Fill(),
            new SceneObject("nobody")
            {
                LaneCard.PortraitPlace, new Panel { Role = SocialPieces.FactBox },
                new SceneObject("sign") { Place.Middle(40, 40), new Image { Sprite = Icon.User, Color = Style.QuietText } },
            },
            LaneCard.BuildInfo("car", CarName, _carBrandName), LaneCard.BuildTiers("tiers", _carUpgradeRank, CarClass),
        };
        return new("passing")
        {
            Place.Fill(), this, _description,
            new SceneObject("cars")
            {
                window, new Mask(), _animator, new SceneObject("one") { Place.Fill(), new UiGroup(), _carOne, _carOne.CarIcon! },
                new SceneObject("two") { Place.Fill(), new UiGroup(), _carTwo, _carTwo.CarIcon! },
            },
        };
    }

    public void Play()
    {
        _rival = null; // the previous one
        _isRunning = true;
        _description.SetActive(true);
    }

    /// <summary>
    /// Stops at the rival's car; while it is unknown, other cars keep passing. The lane's card describes the rival, so no other car
    /// may pass until the picture of theirs is ready: it comes as a silhouette.
    /// </summary>
    public void LoadCarAndStop(DuelRival rival)
    {
        _description.SetActive(false);
        if (rival.Car is null || _rival?.Car == rival.Car) return;
        _rival = rival;
        if (rival.Look is { } look) CarIconMaker.Current.MakeCarIcon(look.Picture, rival.Car.AssetName, look.Dress).Forget(); // while the last car is still passing
        _isRunning = true;
    }

    protected override void Update()
    {
        if (_coming is { } coming && (_secondsMoving += GameTime.Delta) >= Seconds / 2) Describe(coming);
        if (_isRunning && !_animator.Playing && GetNextCar() is { } car) LoadNextCar(car);
    }

    private void LoadNextCar(CarBalance car)
    {
        var (isLast, isSecond) = (car == _rival?.Car, _animator.IsCurrentState(CarOneAnim));
        var card = isSecond ? _carTwo : _carOne;
        card.CarIcon!.OwnColor = null;
        if (isLast && _rival!.Look is { } look) card.Set(look.Picture, car, look.Dress);
        else card.Set(car.Id, car, isNft: false, rating: 0);
        if (!isLast) card.CarIcon.Color = Color.White.WithAlpha(PassingOpacity);
        (_coming, _secondsMoving) = (car, 0);
        _isRunning = !isLast;
        _animator.Play(isSecond ? CarTwoAnim : CarOneAnim);
    }

    private void Describe(CarBalance car)
    {
        _coming = null;
        (CarName.Text, _carBrandName.Text, _carUpgradeRank.Text) = (car.CarName, car.Brand.BrandName, Amounts.Format(CarCalculation.CalculateDefaultUpgradeRating(car)));
        CarClass.Set(car.CarClass);
    }

    private CarBalance? GetNextCar()
    {
        if (_rival?.Car is { } found) return found;
        _availableCars ??= Array.FindAll(Services.User.GameContext?.GameBalance.Cars ?? [], static car => !car.Hide);
        return _availableCars is [] ? null : _availableCars[RandomSource.Shared.Next(_availableCars.Length)];
    }

    private static PlanimatorState Pass(string name, string comes, string goes) => Motion.State(name,
        [new(comes, Animated.ShiftX, Travel, 0, Seconds, Ease.Both)], [new(goes, Animated.ShiftX, 0, -Travel, Seconds, Ease.Both)]);
}
