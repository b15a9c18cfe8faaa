using System.Numerics;
using QVX.Presentation;
using QVX.Render;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tools;

/// <summary>A sample screen that is made only of existing controls: the player's cars, one of them large, over the garage.</summary>
public sealed class MyCarsScreen : BaseScreen<MyCarsScreen>
{
    private readonly UIPool<CarTile> _tiles = new();

    private readonly CarDescriptionView _card = new();
    private readonly DurabilityWidget _condition = new();

    protected override void OnEnable()
    {
        if (Services.User.CurrentCar is not { } current) return;
        _card.Repaint(current);
        _condition.SetupCar(current.Id);
        _tiles.Rebuild(Services.User.Cars, (tile, car, _) =>
        {
            tile.Show(car);
            tile.SetChosen(car == current);
        });
    }

    [Address("Screens/MyCarsScreen")]
    private static SceneObject Template() => new MyCarsScreen().Build();

    private SceneObject Build() => Motion.Screen(new("MyCars")
    {
        this,
        ScreenVignette.Build(),
        _card.Build(Place.Left(144, 416), CarCardSize.Figures),
        _condition.Build(Place.Left(576, 88)),
        new SceneObject("cars")
        {
            Place.BesideRight(848, 168), new Row { Spacing = 16 },
            CarTile.BuildMore(Place.Size(210, 168), new()), _tiles.First(static () => new CarTile().Build(Place.Size(210, 168))),
        },
        new SceneObject("end") { Place.OnScreen(1160, 832, 256, 200), new Gradient { First = Style.Night.WithAlpha(0), Second = Style.Night.WithAlpha(.9f) } },
        new SceneObject("select") { Place.MainButton, new Button { Role = Style.Primary }, new Localized("lbl_mycars_select_btn") },
        new TopWidget().Build("lbl_mycars_title"),
    });

    [Address("Gallery/Widgets/MyCars")]
    private static SceneObject[] Show()
    {
        var camera = new Camera { FieldOfView = 27, Far = 200, Near = .2f };
        var car = new SceneObject("car") { new ShownCar { Asset = "ostrel_vixa" } };
        var scene = WorldScenes.Garage(camera, [car, .. Gallery.Opens(Open)]);
        camera.Transform.Position = new(-6.6f, 1.7f, 7.85f);
        camera.Transform.LookAt(new Vector3(0, .62f, 0));
        return scene;

        static async Task Open()
        {
            var player = await DemoPlayer.SignIn("selvane_aurel", "mizara_kado", "ravnik_skarn", "ostrel_vixa", "kettra_boxen");
            (player.Game.PlayerState.Name, player.Game.PlayerState.SelectedCarId) = ("Nova Vale", player.Car("ostrel_vixa").Id);
            player.FinishJobs().Wear("ostrel_vixa", 34).Wear("selvane_aurel", 86).Wear("kettra_boxen", 0).Wear("mizara_kado", 50);
            await player.Service("mizara_kado", TimeSpan.FromSeconds(48));
            player.Car("ravnik_skarn").State.Lock(true);
            player.SetAmount("soft", 18_460).SetAmount("hard", 42).SetAmount("ticket_division", 7);
            await MyCarsScreen.Open();
        }
    }
}
