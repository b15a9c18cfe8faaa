using Balance;
using Balance.Assets;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Puts a race together: two cars, a distance, the road. What is chosen stands on the strip beside it.</summary>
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
        ShowCars().Forget();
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
        GameLoop.Current.Part<Interface>().Select(Race); // the first press of a key begins the race
        (_loading = LoadCars()).Forget();
        Screens.CloseAll(); // the way here
    }

    /// <summary>Modelling the first cars takes longer than all the rest, so the panel does not wait for them.</summary>
    private async Task ShowCars()
    {
        await Frame.End(Lifetime);
        PlayerCar.Show(_race.Car);
        await Frame.End(Lifetime);
        RivalCar.Show(_race.Rival);
    }

    private async Task Start()
    {
        Race.IsInteractable = false;
        await Wait.Until(() => _loading.IsCompleted, Lifetime);
        _race.Start();
    }

    private async Task LoadCars()
    {
        var balance = RaceNeighbours.Current.Balance ??= await LoadBalance();
        if (!this.Exists()) return;
        CarBalance[] cars = [.. balance.Cars.OrderBy(car => car.CarClass.Order).ThenBy(car => car.Rarity.Order)];
        Player.Show(cars, _race.Car);
        Rival.Show(cars, _race.Rival);
        Player.Picked += car => PlayerCar.Show((_race = _race with { Car = car }).Car);
        Rival.Picked += car => RivalCar.Show((_race = _race with { Rival = car }).Rival);
    }

    private static async Task<GameBalance> LoadBalance()
    {
        var package = await BalanceAssetManager.LoadPackageAsync();
        return await Task.Run(() => BalanceDatabase.LoadFromSources(new BalanceSource("", new MemoryStream(package.Data))).Get<GameBalance>());
    }
}
