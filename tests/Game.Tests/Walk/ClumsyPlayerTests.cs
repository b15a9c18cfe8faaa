using QVX.BackEnd;
using QVX.UI;
using Vantra;

namespace QVX.Tests.Walk;

/// <summary>Plays the first races as clumsy players do: the game must always continue, up to the first victory.</summary>
[Collection("evenings")] // not in parallel: two windows on two threads crash the window system
[Trait("Length", "long")]
public sealed class ClumsyPlayerTests : IDisposable
{
    private readonly MemoryFolder _files = new();
    private readonly string _device = Directory.CreateTempSubdirectory("evening-").FullName;
    private readonly ManualTime _time = new();

    public void Dispose() => Directory.Delete(_device, recursive: true);

    private static bool HasWon => Services.User.GameContext?.PlayerState.CampaignProgress.LatestPassedRace.RaceOrder > 0;

    [Fact]
    public void PressingEveryKeyTwiceCausesNoProblem()
    {
        using var playthrough = new Playthrough(_files, _device, _time) { PressesTwice = true };
        playthrough.PlayUntil(() => HasWon, "pressed twice");
        Assert.Single(Services.User.Game.Cars);
        Assert.Empty(playthrough.Errors);
    }

    [Fact]
    public void PressingEscapeOnEveryScreenCausesNoProblem()
    {
        using var playthrough = new Playthrough(_files, _device, _time);
        playthrough.PlayUntil(() => HasWon, "escaped", onArrival: _ => playthrough.Press(Key.Escape));
        Assert.Empty(playthrough.Errors);
    }

    [Fact]
    public void KillingTheGameInTenPlacesCausesNoProblem()
    {
        Type[] places =
        [
            typeof(AgeGateScreen), typeof(HUDScreen), typeof(RaceResultScreen), typeof(LoginScreen), typeof(CarDealerScreen), typeof(CarUnlockScreen), typeof(MainScreen),
            typeof(CampaignRacesScreen), typeof(HUDScreen), typeof(RaceResultScreen),
        ];
        foreach (var place in places)
        {
            using var playthrough = new Playthrough(_files, _device, _time);
            playthrough.PlayUntil(() => Screens.CurrentScreen is { IsActive: true } screen && screen.GetType() == place, $"killed at {place.Name}");
            Assert.Empty(playthrough.Errors);
        }
        using var last = new Playthrough(_files, _device, _time);
        last.PlayUntil(() => HasWon, "after all");
        Assert.Single(Services.User.Game.Cars);
    }
}
