using QVX.Presentation;
using QVX.Render;
using Vantra;

namespace QVX;

/// <summary>The scene behind the title page: the player's car on the wet strip, or the lesson's car before they own one.</summary>
internal static class TitlePlace
{
    private const string LastCar = "LastCar";
    private const float At = 58, Distance = 8.4f, DegreesFromNose = 24, DegreesUp = 2, MiddleX = 1330 / 1920f;

    private static Shared State => GameLoop.Current.Part<Shared>();

    private sealed class Shared
    {
        public Task Preparation { get; set; } = Task.CompletedTask;
        public SceneObject? Place { get; set; }
        public string? Asset { get; set; }
    }

    /// <summary>
    /// Builds the scene in advance, while the start waits for answers, with the car of the last run, since most players return with it.
    /// It is drawn once, hidden by the splash screen, so that the driver has prepared its materials.
    /// </summary>
    public static void Prepare()
    {
        if (AppData.Preferences.GetText(LastCar) is { Length: > 0 } asset && asset.All(static letter => char.IsAsciiLetterLower(letter) || letter == '_') && CarSource.Of(asset) is not null)
            State.Preparation = BuildHidden(asset);
    }

    /// <summary>Builds the scene, and completes when it is visible.</summary>
    public static async Task Build()
    {
        var (state, player) = (State, Services.User.GameContext);
        var car = player?.CurrentCar?.State;
        var asset = car?.Balance.AssetName ?? (player is null ? null : Services.Tutorial.TutorialRaceCar.AssetName);
        await state.Preparation;
        await BuildFor(asset);
        AppData.Preferences.Set(LastCar, asset ?? "");
        if (!state.Place.Exists()) return;
        state.Place.SetActive(true);
        if (car is not null) state.Place.GetAllBelow<ShownCar>().FirstOrDefault()?.ApplyLook(car);
        ParkedCar.Prepare().Forget(); // for the home screen, which comes next
    }

    private static async Task BuildHidden(string asset)
    {
        await BuildFor(asset);
        await Frame.Next();
        if (State.Place is { } place && place.Exists()) place.SetActive(false);
    }

    private static async Task BuildFor(string? asset)
    {
        var (state, scene) = (State, Scenes.Active);
        if (state.Place.Exists() && state.Asset == asset) return;
        if (asset is not null) await CarSource.Prepare(asset);
        if (Scenes.Active != scene) return;
        if (state.Place.Exists()) state.Place.DestroyNow();
        (state.Place, state.Asset) = (new(nameof(TitlePlace)), asset);
        foreach (var root in Scene(asset)) state.Place.Add(root);
        scene.Add(state.Place);
    }

    public static SceneObject[] Scene(string? asset, float middleX = MiddleX)
    {
        var camera = new Camera { Far = 1500, Near = .2f };
        var mover = new GarageCameraMover { MainCamera = camera };
        mover.Init(new(At, .62f, StripPlan.Lane), Distance, DegreesUp - 5, 180 - DegreesFromNose, fov: 27, new(middleX, .56f));
        var place = new SceneObject(nameof(TitlePlace))
        {
            new SceneObject("lights") { LampTemplates.Setter() },
            new SceneObject("rig") { mover, new DepthOfFieldEffect { StartDistance = 11.2f, StopDistance = 18 } },
        };
        if (asset is not null)
        {
            var car = new SceneObject(asset) { new ShownCar { Asset = asset } };
            car.Transform.SetPose(new(At, 0, StripPlan.Lane), Rotation.Euler(0, 90, 0));
            place.Add(car);
        }
        return WorldScenes.Strip(camera, place);
    }
}
