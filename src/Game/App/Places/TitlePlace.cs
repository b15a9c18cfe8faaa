using QVX.Presentation;
using QVX.Render;
using Vantra;

namespace QVX;

/// <summary>Behind the title page: the player's car on the wet strip. Before his first one it is the lesson's.</summary>
internal static class TitlePlace
{
    private const string LastCar = "LastCar";
    private const float At = 58, Distance = 8.4f, DegreesFromNose = 24, DegreesUp = 2, MiddleX = 1330 / 1920f;

    private static Shared State => GameLoop.Current.Part<Shared>();

    private sealed class Shared
    {
        public Task Rehearsal { get; set; } = Task.CompletedTask;
        public SceneObject? Place { get; set; }
        public string? Asset { get; set; }
    }

    /// <summary>
    /// Builds it with the car that stood there last, since most players come back with it, while the start waits for answers. It is
    /// drawn once, hidden by the splash: then the driver has made what its materials need.
    /// </summary>
    public static void Prepare()
    {
        if (AppData.Preferences.GetText(LastCar) is { Length: > 0 } asset && asset.All(static letter => char.IsAsciiLetterLower(letter) || letter == '_') && CarSource.Of(asset) is not null)
            State.Rehearsal = Rehearse(asset);
    }

    /// <summary>Completes when it can be seen.</summary>
    public static async Task Build()
    {
        var (state, player) = (State, Services.User.GameContext);
        var car = player?.CurrentCar?.State;
        var asset = car?.Balance.AssetName ?? (player is null ? null : Services.Tutorial.TutorialRaceCar.AssetName);
        await state.Rehearsal;
        await Stand(asset);
        AppData.Preferences.Set(LastCar, asset ?? "");
        if (!state.Place.Exists()) return;
        state.Place.SetActive(true);
        if (car is not null) state.Place.GetAllBelow<ShownCar>().FirstOrDefault()?.Car?.Refresh(car);
    }

    private static async Task Rehearse(string asset)
    {
        await Stand(asset);
        await Frame.Next();
        if (State.Place is { } place && place.Exists()) place.SetActive(false);
    }

    private static async Task Stand(string? asset)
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
