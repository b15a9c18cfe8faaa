using QVX.Render;
using Vantra;
using Vantra.Ui;

namespace QVX.Tools;

/// <summary>Small pieces that the gallery's pages share.</summary>
internal static class Gallery
{
    /// <summary>Creates a page with a dark background, laid out in the canvas's own units.</summary>
    public static SceneObject[] Page(string name, params ReadOnlySpan<SceneObject> content)
    {
        var page = new SceneObject(name)
        {
            new ScreenLayer(),
            new Panel { Role = Background },
        };
        foreach (var item in content) page.Add(item);
        return [new SceneObject("canvas") { new Canvas(), page }];
    }

    /// <summary>Opens a screen as the game does, for a made-up player.</summary>
    /// <param name="cars">The player's cars; if empty, four common ones.</param>
    public static SceneObject[] Opens(Func<Task> open, params string[] cars) =>
    [
        new("page")
        {
            new ScreenOpener
            {
                Open = async () =>
                {
                    await DemoPlayer.SignIn(cars);
                    await open();
                },
            },
        },
    ];

    /// <summary>Opens a screen as the game does, in the garage.</summary>
    /// <param name="behind">Controls of a made-up screen below the opened one, for popups that are reviewed before their screen exists.</param>
    public static SceneObject[] OpensInGarage(Func<Task> open, params ReadOnlySpan<SceneObject> behind)
    {
        var camera = new Camera { Far = 200, Near = .2f };
        var screen = new SceneObject("made up") { new ScreenLayer() };
        foreach (var piece in behind) screen.Add(piece);
        return WorldScenes.Garage(
            camera, [GarageViews.Rig(camera, "None"), new SceneObject("canvas") { new Canvas { Order = -1 }, screen }, .. Opens(open)]);
    }

    public static SceneObject Heading(float x, float y, string text) => Text(x, y, text, Style.Caption, Style.SecondText);

    public static SceneObject Note(float x, float y, string text) => Text(x, y + 2, text, Style.Note, Style.QuietText);

    public static SceneObject Text(float x, float y, string text, TextStyle role, Color color, float width = 600) =>
        new(text) { Place.At(x, y, width, role.Height), new Label { Text = text, Role = role, Color = color } };

    private static readonly BoxStyle Background =
        BoxStyle.Gradient(Color.Parse("#0E121A"), Color.Parse("#07090D")) with { Radius = 0 };
}
