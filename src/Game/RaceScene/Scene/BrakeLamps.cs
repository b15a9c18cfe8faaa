using QVX.Customizer;
using Vantra;

namespace QVX.Race;

/// <summary>Lights the brake lamps of cars that have finished.</summary>
internal sealed class BrakeLamps : Component
{
    private const float Braking = 2;

    private CarBuilder.CarData? _player, _rival;

    protected override void Update()
    {
        if (DragRace.Current is not { IsSetUp: true, DragRaceProvider: { } race }) return;
        if (race.PlayerFinishedTime > 0) Show(ref _player, race.PlayerCar);
        if (race.OpponentFinishedTime > 0) Show(ref _rival, race.OpponentCar);
    }

    private static void Show(ref CarBuilder.CarData? shown, CarBuilder.CarData? car)
    {
        if (shown == car || car?.Geometry?.Object.Get<CarLights>() is not { } lights) return;
        shown = car;
        lights.SetLamps(head: 1, Braking);
        lights.ShowRearLights(true);
    }
}
