using QVX;
using QVX.Cloud.Shared.Data;
using QVX.Presentation;
using QVX.UI;
using Vantra;

namespace Q2X.Dealer;

// Which car it is.
internal sealed partial class CarPlatform
{
    private bool _isFollowing;

    /// <summary>That of the uppermost screen that is about one; where none is, the player's own.</summary>
    public static CarState? GetCurrentCar()
    {
        var stack = Screens.Stack;
        for (var i = stack.Count - 1; i >= 0; i--)
            if (stack[i] is IShownCar screen) return screen.ShownCar;
        return Services.User.CurrentCar?.State;
    }

    protected override void Update()
    {
        if (!_isFollowing && !Scenes.IsLoading && IsOutdated(GetCurrentCar())) UpdateCurrentCar().Forget();
    }

    /// <summary>A car of one's own differs from the dealer's by its number plate alone.</summary>
    private bool IsOutdated(CarState? car) =>
        car?.ExternalId != _carExternalId || car?.ObjectId != _carObjectId || car is not null && car.Customization != _customizeData;

    /// <summary>One car after the other: of those that the player only passes in a list none is modelled.</summary>
    private async Task UpdateCurrentCar()
    {
        _isFollowing = true;
        try
        {
            while (IsActiveAndEnabled && GetCurrentCar() is var car && IsOutdated(car)) await SetCurrentCar(car);
        }
        finally
        {
            _isFollowing = false;
        }
    }

    private async Task SetCurrentCar(CarState? car)
    {
        if (car is not null) await CarSource.Prepare(car.Balance.AssetName);
        if (!IsActiveAndEnabled || GetCurrentCar()?.ExternalId != car?.ExternalId) return;
        if (CarData is not null && car?.Balance.AssetName != CarData.AssetName && Sweep is not null) await Sweep.Cover();
        if (IsActiveAndEnabled) Set(GetCurrentCar()?.ExternalId == car?.ExternalId ? GetCurrentCar() : car);
    }
}
