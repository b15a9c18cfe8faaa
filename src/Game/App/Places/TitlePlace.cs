using QVX.Presentation;
using QVX.Render;
using Vantra;

namespace QVX;

/// <summary>Behind the title page: the player's car on the wet strip, or the empty street before his first one.</summary>
internal static class TitlePlace
{
    private const string LastCar = "LastCar";
    private const float At = 58, Distance = 8.4f, DegreesFromNose = 24, DegreesUp = 2, MiddleX = 1330 / 1920f;

    /// <summary>Begins to model the car that stood there last: most players come back with it.</summary>
    public static void Prepare()
    {
        if (AppData.Preferences.GetText(LastCar) is { Length: > 0 } asset && asset.All(static letter => char.IsAsciiLetterLower(letter) || letter == '_'))
            CarSource.Prepare(asset).Forget();
    }

    /// <summary>Stands in the start scene when the car is modelled.</summary>
    public static async Task Build()
    {
        var scene = Scenes.Active;
        if (scene.Roots.Any(static root => root.Name == nameof(TitlePlace))) return;
        var asset = Services.Player.Context?.CurrentCar?.State.Balance.AssetName;
        if (asset is not null) await CarSource.Prepare(asset);
        AppData.Preferences.Set(LastCar, asset ?? "");
        if (Scenes.Active != scene) return;
        scene.Add(Scene(asset));
    }

    public static SceneObject[] Scene(string? asset)
    {
        var camera = new Camera { Far = 1500, Near = .2f };
        var mover = new GarageCameraMover { MainCamera = camera };
        mover.Init(new(At, .62f, StripPlan.Lane), Distance, DegreesUp - 5, 180 - DegreesFromNose, fov: 27, new(MiddleX, .56f));
        var place = new SceneObject(nameof(TitlePlace)) { new SceneObject("lights") { LampTemplates.Setter() }, new SceneObject("rig") { mover, new DepthOfFieldEffect { StartDistance = 11.2f, StopDistance = 18 } } };
        if (asset is not null)
        {
            var car = new SceneObject(asset) { new ShownCar { Asset = asset } };
            car.Transform.SetPose(new(At, 0, StripPlan.Lane), Rotation.Euler(0, 90, 0));
            place.Add(car);
        }
        return WorldScenes.Strip(camera, place);
    }
}
