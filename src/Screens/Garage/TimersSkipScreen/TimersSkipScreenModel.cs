using QVX.Cloud.Shared.Workshop;
using SharedClient;

namespace QVX.UI.TimersScreen;

public sealed class TimersSkipScreenModel
{
    public IReadOnlyList<TimersSkipData> TimersSkip { get; private set; } = [];

    /// <summary>A race was refused, since the car is busy.</summary>
    public bool IsRaceBlocker { get; set; }

    /// <summary>Cars whose end was paid, while the workshop has not answered.</summary>
    public HashSet<string> Skipped { get; } = [];

    public void InitTimesSkip()
    {
        var (player, slots, now) = (Services.User, TimersSkipHelper.GetAllWorkshopSlots().ToArray(), Services.GetTime());
        TimersSkip =
        [
            .. player.Cars.Select(car => (Car: car, Slot: slots.GetCarHeldSlot(car.Id, now))).Where(job => job.Slot is not null)
                .Select(job => new TimersSkipData(job.Slot!, job.Car, job.Car.Id == player.CurrentCar?.Id)).Order(new TimersSkipComparer()),
        ];
    }
}
