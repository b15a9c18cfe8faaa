using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// Draws what a race shows in its first seconds once in advance, below a screen that covers the window. The graphics driver compiles
/// shaders at the first use of each kind of drawing, and the race would stutter.
/// </summary>
internal static class HudWarmUp
{
    public static async Task Play(CancellationToken lifetime)
    {
        // Belongs to the scene, so that it is removed if the player leaves.
        var sheet = new SceneObject("rehearsal") { new Canvas { TakesPointer = false }, Instruments(1), Instruments(.5f), Speech() };
        Scenes.Active.Add(sheet);
        Graphics.RequestRedraw();
        await Frame.Next(lifetime);
        sheet.DestroyNow();
    }

    /// <param name="opacity">Partly transparent drawing has shaders of its own.</param>
    private static SceneObject Instruments(float opacity)
    {
        var lanes = new LaneBars { Player = .5f, Rival = .4f };
        lanes.SetMarks((.5f, "1/8"));
        return new("instruments")
        {
            Place.Fill(),
            new UiGroup { Opacity = opacity },
            new SceneObject("dial") { Place.OnScreen(740, 618, 440, 440), new RpmDial { Value = .6f, ShowsWindow = true, WindowFrom = .7f, WindowTo = .8f } },
            new SceneObject("lanes") { Place.OnScreen(480, 32, 960, 112), lanes },
            new SceneObject("hint") { Place.Centre(152, 64), new DriverHint() },
        };
    }

    /// <summary>Screens that do not change are cached as images, which use other shaders than the window.</summary>
    private static SceneObject Speech() => new("speech")
    {
        Place.Fill(),
        new ScreenLayer { TakesPointer = false },
        Portrait(1),
        Portrait(.5f),
    };

    private static SceneObject Portrait(float opacity) => new("portrait")
    {
        Place.OnScreen(64, 600, 360, 400), new UiGroup { Opacity = opacity }, new CharacterPortrait { Character = "CharacterLittleRemo" },
    };
}
