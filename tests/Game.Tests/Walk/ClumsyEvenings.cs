using QVX.BackEnd;
using QVX.UI;
using Vantra;

namespace QVX.Tests.Walk;

/// <summary>The first evening of people who do what they should not: it always goes on, to the first race that is won.</summary>
[Collection("evenings")] // one after the other: two windows on two threads crash the window system
[Trait("Length", "long")]
public sealed class ClumsyEvenings : IDisposable
{
    private readonly MemoryFolder _files = new();
    private readonly string _device = Directory.CreateTempSubdirectory("evening-").FullName;
    private readonly ManualTime _time = new();

    public void Dispose() => Directory.Delete(_device, recursive: true);

    private static bool HasWon => Services.User.GameContext?.PlayerState.CampaignProgress.LatestPassedRace.RaceOrder > 0;

    [Fact]
    public void EveryKeyIsPressedTwice()
    {
        using var evening = new Evening(_files, _device, _time) { PressesTwice = true };
        evening.PlayUntil(() => HasWon, "pressed twice");
        Assert.Single(Services.User.Game.Cars);
        Assert.Empty(evening.Errors);
    }

    [Fact]
    public void EscapeIsPressedAtEveryPlace()
    {
        using var evening = new Evening(_files, _device, _time);
        evening.PlayUntil(() => HasWon, "escaped", onArrival: _ => evening.Press(Key.Escape));
        Assert.Empty(evening.Errors);
    }

    [Fact]
    public void TheProgramIsKilledAtTenPlaces()
    {
        Type[] places =
        [
            typeof(AgeGateScreen), typeof(HUDScreen), typeof(RaceResultScreen), typeof(LoginScreen), typeof(CarDealerScreen), typeof(CarUnlockScreen), typeof(MainScreen),
            typeof(CampaignRacesScreen), typeof(HUDScreen), typeof(RaceResultScreen),
        ];
        foreach (var place in places)
        {
            using var evening = new Evening(_files, _device, _time);
            evening.PlayUntil(() => Screens.CurrentScreen is { IsActive: true } screen && screen.GetType() == place, $"killed at {place.Name}");
            Assert.Empty(evening.Errors);
        }
        using var last = new Evening(_files, _device, _time);
        last.PlayUntil(() => HasWon, "after all");
        Assert.Single(Services.User.Game.Cars);
    }
}
