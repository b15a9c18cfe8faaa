using Balance;
using Balance.Assets;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tools;

/// <summary>Puts a race together: two cars, a distance, the road. The strip beside it shows the selection.</summary>
internal sealed class StartPanel : UiComponent
{
    private QuickRace _race = QuickRace.Last;
    private Task _loading = Task.CompletedTask;

    [Authored] public required CarPicker Player { get; init; }
    [Authored] public required CarPicker Rival { get; init; }
    [Authored] public required IReadOnlyDictionary<Distance, Toggle> Distances { get; init; }
    [Authored] public required Toggle Burnout { get; init; }
    [Authored] public required Toggle Wet { get; init; }
    [Authored] public required Button Race { get; init; }
    [Authored] public required StandingCar PlayerCar { get; init; }
    [Authored] public required StandingCar RivalCar { get; init; }

    protected override void OnStart()
    {
        Appear().Forget();
        foreach (var (distance, toggle) in Distances)
        {
            toggle.SetSilently(distance == _race.Distance);
            toggle.Changed += isOn => { if (isOn) _race = _race with { Distance = distance }; };
        }
        Burnout.SetSilently(_race.HasBurnout);
        Burnout.Changed += isOn => _race = _race with { HasBurnout = isOn };
        Wet.SetSilently(_race.IsWet);
        Wet.Changed += isOn => _race = _race with { IsWet = isOn };
        Race.Clicked += () => Start().Forget();
        (_loading = LoadCars()).Forget();
    }

    /// <summary>Removes the loading cover when both cars stand on the line. Until then, clicks must not go through it.</summary>
    private async Task Appear()
    {
        var layer = Get<ScreenLayer>()!;
        layer.TakesPointer = false;
        try
        {
            await Task.WhenAll(PlayerCar.Show(_race.Car), RivalCar.Show(_race.Rival));
        }
        finally
        {
            if (this.Exists())
            {
                layer.TakesPointer = true;
                Screens.CloseAll();
                UserInterface.Current.Select(Race); // the first press of a key begins the race
            }
        }
    }

    private async Task Start()
    {
        Race.IsInteractable = false;
        await Wait.Until(() => _loading.IsCompleted, Lifetime);
        _race.Start();
    }

    private async Task LoadCars()
    {
        var balance = (await GameContent.LoadAsync()).Get<GameBalance>();
        if (!this.Exists()) return;
        CarBalance[] cars = [.. balance.Cars.OrderBy(car => car.CarClass.Order).ThenBy(car => car.Rarity.Order)];
        Player.Show(cars, _race.Car);
        Rival.Show(cars, _race.Rival);
        Player.Picked += car => PlayerCar.Show((_race = _race with { Car = car }).Car).Forget();
        Rival.Picked += car => RivalCar.Show((_race = _race with { Rival = car }).Rival).Forget();
    }
}
