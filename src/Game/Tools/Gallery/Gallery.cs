using QVX.Render;
using Vantra;
using Vantra.Ui;

namespace QVX.Tools;

/// <summary>Small pieces that the gallery's pages share.</summary>
internal static class Gallery
{
    /// <summary>A page over the night, in the canvas's own units.</summary>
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
    public static SceneObject[] Opens(Func<Task> open) =>
    [
        new("page")
        {
            new OpensScreen
            {
                Open = async () =>
                {
                    await DemoPlayer.SignIn();
                    await open();
                },
            },
        },
    ];

    /// <summary>The same with a car behind it in the garage.</summary>
    public static SceneObject[] OpensInGarage(Func<Task> open)
    {
        var camera = new Camera { FieldOfView = 27, Far = 200, Near = .2f };
        var scene = WorldScenes.Garage(camera, Opens(open));
        camera.Transform.Position = new(-6.6f, 1.7f, 7.85f);
        camera.Transform.LookAt(new(0, .62f, 0));
        return scene;
    }

    public static SceneObject Heading(float x, float y, string text) => Text(x, y, text, Style.Caption, Style.SecondText);

    public static SceneObject Note(float x, float y, string text) => Text(x, y + 2, text, Style.Note, Style.QuietText);

    public static SceneObject Text(float x, float y, string text, TextStyle role, Color color, float width = 600) =>
        new(text) { Place.At(x, y, width, role.Height), new Label { Text = text, Role = role, Color = color } };

    private static readonly BoxStyle Background =
        BoxStyle.Gradient(Color.Parse("#0E121A"), Color.Parse("#07090D")) with { Radius = 0 };
}
