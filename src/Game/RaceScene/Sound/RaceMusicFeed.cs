using QVX.Race;
using Vantra;
using Vantra.Audio;
using Vyro;

namespace QVX.Sound;

/// <summary>Passes the player's gear and progress to the music.</summary>
internal sealed class RaceMusicFeed : Component
{
    public VYROCar? Car { get; init; }

    protected override void LateUpdate()
    {
        if (!Car.Exists() || DragRace.Current is not { } race) return;
        SoundEvents.SetParameter(SoundParameters.RaceGear, Car.Gear);
        SoundEvents.SetParameter(SoundParameters.RaceProgress, Car.Position.X / race.FinishPosition.X);
        if (Car.CommonCar.PhysCar.burnout) SoundEvents.SetParameter(SoundParameters.Intensity, RaceIntensity.Burnout);
    }
}
