using System.Numerics;
using QVX.Presentation;
using QVX.Race;
using QVX.Render;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tools;

/// <summary>The strip at night, two cars on the line, and a race to choose: the shortest way into one, for developers.</summary>
internal static class QuickRaceScene
{
    private static readonly (Distance Distance, string Text)[] Distances =
    [
        (Distance.Distance18, "lbl_testdrive_1/8mile"), (Distance.Distance14, "lbl_testdrive_1/4mile"),
        (Distance.Distance12, "lbl_testdrive_1/2mile"), (Distance.Distance1, "lbl_testdrive_1mile"),
    ];

    [Address(QuickRace.SceneName)]
    private static SceneObject[] Build()
    {
        var camera = new Camera { Far = 1500, Near = .2f };
        StandingCar player = new(), rival = new();
        return
        [
            StripWorld.Create(),
            WorldScenes.Stage(camera),
            new("lamps") { LampTemplates.Setter() },
            Lane("player", StripPlan.Lane, player),
            Lane("rival", -StripPlan.Lane, rival),
            new("view") { new StartCamera { Camera = camera } },
            new("canvas") { new RectTransform(), new Canvas(), UIClickSound.AddTo(Panel(player, rival)) },
        ];
    }

    private static SceneObject Lane(string name, float z, StandingCar car)
    {
        // Puts the front axle on the line.
        var lane = new SceneObject(name) { car };
        lane.Transform.SetPose(new(-1.3f, 0, z), Rotation.Euler(0, 90, 0));
        return lane;
    }

    private static SceneObject Panel(StandingCar playerCar, StandingCar rivalCar)
    {
        var player = CarPicker.Build("lbl_quick_you", Style.Go, 144, out var playerPicker);
        var rival = CarPicker.Build("lbl_quick_rival", Style.Rival, 344, out var rivalPicker);
        var group = new ToggleGroup();
        var distances = Distances.ToDictionary(entry => entry.Distance, _ => new Toggle { Shape = ToggleShape.Button, Group = group });
        Toggle burnout = new(), wet = new();
        var race = new Button { Role = Style.Primary, Icon = Icon.Flag };
        var lengths = new SceneObject("distances") { Place.At(32, 62, 598, 56), group, new Row { Spacing = 14 } };
        foreach (var (distance, text) in Distances)
            lengths.Add(new SceneObject(text) { Place.Size(139, 56), distances[distance], new Localized(text) });
        return new("start panel")
        {
            new ScreenLayer(),
            new StartPanel
            {
                Player = playerPicker, Rival = rivalPicker, Distances = distances, Burnout = burnout, Wet = wet, Race = race,
                PlayerCar = playerCar, RivalCar = rivalCar,
            },
            new SceneObject("veil")
            {
                new RectTransform { AnchorMin = Vector2.Zero, AnchorMax = new(0, 1), AnchoredPosition = new(450, 0), SizeDelta = new(900, 0) },
                new Gradient { First = Style.Night.WithAlpha(.9f), Second = Style.Night.WithAlpha(0) },
            },
            new SceneObject("title") { Place.OnScreen(64, 56, 662, 64), new Label { Text = GameApp.Title, Role = Style.Title } },
            player,
            rival,
            new SceneObject("race")
            {
                Place.OnScreen(64, 544, 662, 280),
                new Panel(),
                new SceneObject("caption") { Place.At(40, 24, 400, 28), new Label { Role = Style.Caption, Color = Style.SecondText }, new Localized("lbl_quick_distance") },
                lengths,
                Switch(150, "lbl_quick_burnout", burnout),
                Switch(210, "lbl_wet_asphalt", wet),
            },
            new SceneObject("go") { Place.MainButton, race, new Localized("lbl_quick_race") },
        };
    }

    private static SceneObject Switch(float y, string text, Toggle toggle) => new(text)
    {
        Place.At(40, y, 582, 48),
        new SceneObject("text") { Place.Fill(right: 120), new Label { Role = Style.RowTitle }, new Localized(text) },
        new SceneObject("switch") { Place.At(0, 0, 96, 48, Align.TopRight), toggle },
    };
}
