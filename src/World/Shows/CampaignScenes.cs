using System.Numerics;
using QVX.Render;
using Vantra;

namespace QVX.Presentation;

/// <summary>
/// Pictures of the campaign's classes: four cars on the strip before the first race, at the time of day and in the weather of its races.
/// Each chapter shows a quarter of the picture, so each quarter holds one car. The tile of the class shows one car alone.
/// </summary>
internal static class CampaignScenes
{
    /// <summary>Position along the strip, beyond the start, whose lamps would stand in the middle of the picture.</summary>
    private const float Place = StripPlan.MastPeriod;

    /// <summary>Camera of a tile: metres from the car, and degrees from its nose.</summary>
    private const float TileDistance = 10.4f, TileTurn = 22;

    [Address("Show/Pictures/Campaign/D")] private static SceneObject[] ClassD() => LineUp(CampaignAtmosphere.WetNight, "kettra_boxen", "pomlo_tik", "ostrel_vixa", "ravnik_skarn");
    [Address("Show/Pictures/Campaign/C")] private static SceneObject[] ClassC() => LineUp(CampaignAtmosphere.Evening, "lorvane_estrin", "mizara_kado", "ohmera_lune", "selvane_aurel");
    [Address("Show/Pictures/Campaign/B")] private static SceneObject[] ClassB() => LineUp(CampaignAtmosphere.DryNight, "stallard_hacksaw", "brannock_drover", "brannock_thresher", "duggan_maul");
    [Address("Show/Pictures/Campaign/A")] private static SceneObject[] ClassA() => LineUp(CampaignAtmosphere.RainyDay, "velletto_sparra", "tessik_nimbo", "korvo_lancet", "aldwyn_merle");
    [Address("Show/Pictures/Campaign/S")] private static SceneObject[] ClassS() => LineUp(CampaignAtmosphere.BeforeMidnight, "maravel_orcan", "iskarne_umbrel", "obrecht_kelvane", "xarion_null");

    [Address("Show/Pictures/Classes/D")] private static SceneObject[] TileD() => Tile(CampaignAtmosphere.WetNight, "kettra_boxen", isLeft: true);
    [Address("Show/Pictures/Classes/C")] private static SceneObject[] TileC() => Tile(CampaignAtmosphere.Evening, "selvane_aurel", isLeft: false);
    [Address("Show/Pictures/Classes/B")] private static SceneObject[] TileB() => Tile(CampaignAtmosphere.DryNight, "brannock_thresher", isLeft: true);
    [Address("Show/Pictures/Classes/A")] private static SceneObject[] TileA() => Tile(CampaignAtmosphere.RainyDay, "velletto_sparra", isLeft: false);
    [Address("Show/Pictures/Classes/S")] private static SceneObject[] TileS() => Tile(CampaignAtmosphere.BeforeMidnight, "maravel_orcan", isLeft: true);

    private static SceneObject[] LineUp(CampaignAtmosphere hour, string first, string second, string third, string fourth)
    {
        var camera = new Camera { Far = 1500, Near = .2f, FieldOfView = 27 };
        var scene = WorldScenes.Strip(camera,
            new SceneObject("lights") { LampTemplates.SetterWithGroundLights() },
            Car(first, 5.05f, -87), Car(second, 1.68f, -76), Car(third, -1.68f, -104), Car(fourth, -5.05f, -93));
        camera.Transform.Position = new(Place - 12, 1.2f, 0);
        camera.Transform.LookAt(new(Place, 2.1f, 0));
        hour.Apply(scene[0]);
        return scene;
    }

    /// <param name="isLeft">Whether the car stands in the left lane, with the left rail and its signs behind it.</param>
    private static SceneObject[] Tile(CampaignAtmosphere hour, string asset, bool isLeft)
    {
        var (camera, side, turn) = (new Camera { Far = 1500, Near = .2f }, isLeft ? 1 : -1, Maths.ToRadians(TileTurn));
        var scene = WorldScenes.Strip(camera, new SceneObject("lights") { LampTemplates.SetterWithGroundLights() }, Car(asset, side * StripPlan.Lane, -90));
        var car = new Vector3(Place + 3, .62f, side * StripPlan.Lane);
        camera.Transform.Position = car + new Vector3(-MathF.Cos(turn), .035f, -side * MathF.Sin(turn)) * TileDistance;
        camera.Transform.LookAt(car);
        GarageCameraMover.SetCameraFieldOfView(camera, 40, new(.5f + .03f * side, .54f), shape: camera.Aspect);
        hour.Apply(scene[0]);
        return scene;
    }

    private static SceneObject Car(string asset, float z, float turn)
    {
        var car = new SceneObject(asset) { new ShownCar { Asset = asset }, new HideRoadLight() };
        car.Transform.SetPose(new(Place + 3, 0, z), Rotation.Euler(0, turn, 0));
        return car;
    }
}
