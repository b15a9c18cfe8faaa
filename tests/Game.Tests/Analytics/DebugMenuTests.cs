using Game.Debug;
using QVX.UI;
using SkiaSharp;
using Vantra;
using Vantra.Gui;

namespace QVX.Tests.Analytics;

public sealed class DebugMenuTests
{
    /// <summary>Simulates a phone with a notch of 80 pixels at the top.</summary>
    [Fact]
    public void TheMenuOnlyUsesTheUncoveredPartOfTheScreen()
    {
        using var loop = new GameLoop();
        var usual = GuiLayout.Skin;
        using (var skin = new DebugMenuSkin())
        {
            Assert.Same(skin.Apply(new(1080, 2340), new(0, 0, 1080, 2260)), GuiLayout.Skin);
            Assert.Equal((SKRect.Create(0, 350, 1080, 1990), 125), (skin.WindowRect, skin.TopOffset));
            Assert.Equal((180, 90, 43), (GuiLayout.Skin.Button.FixedHeight, GuiLayout.Skin.Label.FontSize, GuiLayout.Skin.VerticalScrollbar.FixedWidth));
            skin.BackgroundColor(highlight: true);
            Assert.Equal(new Color(0, 1, 0), GuiLayout.BackgroundColor);
        }
        Assert.Same(usual, GuiLayout.Skin);
        Assert.Equal(0, usual.Button.FixedHeight);
    }

    [Fact]
    public void TheMenuShowsThePlayerAndTheCurrentState()
    {
        using var game = new GameStage("Gallery/Garage/Home");
        game.Until(() => Screens.CurrentScreen is MainScreen { IsActive: true });
        Assert.Contains(nameof(MainScreen), Read(new DebugInfoWindow()));
        Assert.Contains(Services.User.Id!, Read(new DebugAuthWindow()));
        Assert.Contains("Torque Union [TORQ]", Read(new Game.Debug.Clubs.DebugClubsWindow()));
        Assert.Contains("off", Read(new DebugFeaturesWindow()));
        Assert.Contains("End now", Read(new DebugTimers()));

        static string[] Read(DebugMenuTab tab) => [.. tab.Lines.SelectMany(static line => (string[])[line.Value, line.Does])];
    }
}
