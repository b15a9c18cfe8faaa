using Game.Debug;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests.Analytics;

public sealed class DebugMenuTests
{
    private static DebugMenu Menu => Scenes.Find<DebugMenu>()!;

    [Fact]
    public void TheMenuShowsWhoPlaysAndWhatIsGoingOn()
    {
        using var game = new GameStage("Gallery/Development/Menu");
        game.Until(() => Scenes.Find<DebugMenu>() is not null);
        Press(Menu.Open);
        Assert.Contains(nameof(MainScreen), Read("Info"));
        Assert.Contains(Services.Player.Id!, Read("Account"));
        Assert.Contains("Torque Union [TORQ]", Read("Club"));
        Assert.Contains("off", Read("Features"));
        Assert.Contains("End now", Read("Timers"));

        string[] Read(string title)
        {
            Press(Menu.Titles.Single(button => button.Text == title));
            game.Step();
            return [.. Menu.Window.GetAllBelow<DebugMenuLine>().SelectMany(line => (string[])[line.Value.Text, line.Button.Text])];
        }
    }

    private static void Press(Button button) => ((IPointerClick)button).OnPointerClick(new());
}
