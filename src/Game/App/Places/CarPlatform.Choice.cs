using QVX;
using QVX.Cloud.Shared.Data;
using QVX.Presentation;
using QVX.UI;
using Vantra;

namespace Q2X.Dealer;

// Selects the car to show.
internal sealed partial class CarPlatform
{
    private bool _isFollowing;

    /// <summary>Whether the player is on the way to another place. The car stays as it is until this place is hidden.</summary>
    private static bool IsLeaving =>
        Screens.Stack.LastOrDefault(static screen => screen.Options.AdditiveScene.Length > 0) is { } page && !Screens.IsSceneShown(page.Options.AdditiveScene);

    public bool IsComplete => IsLeaving || !IsOutdated(GetCurrentCar());

    /// <summary>Returns the car of the topmost screen that shows one; without such a screen, the player's current car.</summary>
    public static CarState? GetCurrentCar()
    {
        var stack = Screens.Stack;
        for (var i = stack.Count - 1; i >= 0; i--)
            if (stack[i] is IShownCar screen) return screen.ShownCar;
        return Services.User.CurrentCar?.State;
    }

    /// <summary>Whether the place or its page has yet to appear. Until then, the camera takes the page's view without a glide.</summary>
    public bool IsArriving { get; private set; } = true;

    protected override void OnEnable() => IsArriving = true;

    protected override void Update()
    {
        if (IsArriving)
        {
            View?.Mover?.InstantDesired();
            IsArriving = Preloader.Exist() || Screens.CurrentScreen is { IsActive: false };
        }
        if (!_isFollowing && !Scenes.IsLoading && !IsLeaving && IsOutdated(GetCurrentCar())) UpdateCurrentCar().Forget();
    }

    /// <summary>Whether another car should be shown, or a new look. The player's own car differs from the dealer's same model only by object id.</summary>
    private bool IsOutdated(CarState? car) =>
        car?.ExternalId != _carExternalId || car?.ObjectId != _carObjectId || car is not null && car.Customization != _customizeData;

    /// <summary>Shows one car after the other, so that cars which the player only scrolls past are never built.</summary>
    private async Task UpdateCurrentCar()
    {
        _isFollowing = true;
        try
        {
            while (IsActiveAndEnabled && !IsLeaving && GetCurrentCar() is var car && IsOutdated(car)) await SetCurrentCar(car);
        }
        finally
        {
            _isFollowing = false;
        }
    }

    private async Task SetCurrentCar(CarState? car)
    {
        if (car is not null) await CarSource.Prepare(car.Balance.AssetName);
        if (!IsWanted(car)) return;
        if (CarData is not null && car?.Balance.AssetName != CarData.AssetName && Sweep is not null) await Sweep.Cover();
        // Meanwhile the player may have gone on, or back to the car that still stands here.
        if (IsWanted(car) && GetCurrentCar() is var current && IsOutdated(current)) Set(current);
    }

    private bool IsWanted(CarState? car) => IsActiveAndEnabled && !IsLeaving && GetCurrentCar()?.ExternalId == car?.ExternalId;
}
