using QVX.BackEnd;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests.Walk;

/// <summary>Somebody sits far from his keyboard: cross, main button, the one that leads back, and the throttle in the race.</summary>
[Collection("evenings")]
[Trait("Length", "long")]
public sealed class GamepadEvening
{
    [Fact]
    public void AGamepadIsEnoughForTheFirstTwoRaces()
    {
        using var evening = new Evening(new MemoryFolder(), Directory.CreateTempSubdirectory("evening-").FullName, new ManualTime()) { HoldsGamepad = true, Album = "gamepad" };
        List<string> unmarked = [];
        evening.PlayUntil(static () => Services.User.GameContext?.PlayerState.CampaignProgress.LatestPassedRace.RaceOrder > 1, "by gamepad", screen =>
        {
            evening.Run(1);
            evening.Photograph(screen.GetType().Name);
            if (Screens.CurrentScreen != screen) return; // somebody has begun to speak over it
            if (screen is not (HUDScreen or WinLoseTransitionScreen) && Interface.Current is not { Selected: not null, ShowsFocus: true }) unmarked.Add(screen.GetType().Name);
        });
        Assert.Empty(unmarked);
        Assert.Empty(evening.Errors);
    }
}
