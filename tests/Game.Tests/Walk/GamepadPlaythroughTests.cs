using QVX.BackEnd;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests.Walk;

/// <summary>Plays far from the keyboard: with the d-pad, the main button, the back button, and the throttle in races.</summary>
[Collection("evenings")]
[Trait("Length", "long")]
public sealed class GamepadPlaythroughTests
{
    [Fact]
    public void AGamepadIsEnoughForTheFirstTwoRaces()
    {
        using var playthrough = new Playthrough(new MemoryFolder(), Directory.CreateTempSubdirectory("evening-").FullName, new ManualTime()) { HoldsGamepad = true, ScreenshotFolder = "gamepad" };
        List<string> unmarked = [];
        playthrough.PlayUntil(static () => Services.User.GameContext?.PlayerState.CampaignProgress.LatestPassedRace.RaceOrder > 1, "by gamepad", screen =>
        {
            playthrough.Run(1);
            playthrough.SaveScreenshot(screen.GetType().Name);
            if (Screens.CurrentScreen != screen) return; // a dialogue has opened above it
            if (screen is not (HUDScreen or WinLoseTransitionScreen) && UserInterface.Current is not { Selected: not null, ShowsFocus: true }) unmarked.Add(screen.GetType().Name);
        });
        Assert.Empty(unmarked);
        Assert.Empty(playthrough.Errors);
    }
}
