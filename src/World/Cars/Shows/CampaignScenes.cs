using System.Numerics;
using QVX.Render;
using Vantra;

namespace QVX.Presentation;

/// <summary>
/// The pictures of the campaign's classes: the cars of the class on the strip before the first race of the night. Each
/// chapter shows a quarter, so each quarter holds one car.
/// </summary>
internal static class CampaignScenes
{
    /// <summary>Beyond the start, whose lights would stand in the middle.</summary>
    private const float Place = StripPlan.MastPeriod;

    [Address("Show/Pictures/Campaign/D")] private static SceneObject[] ClassD() => LineUp("kettra_boxen", "pomlo_tik", "ostrel_vixa", "ravnik_skarn");
    [Address("Show/Pictures/Campaign/C")] private static SceneObject[] ClassC() => LineUp("lorvane_estrin", "mizara_kado", "ohmera_lune", "selvane_aurel");
    [Address("Show/Pictures/Campaign/B")] private static SceneObject[] ClassB() => LineUp("stallard_hacksaw", "brannock_drover", "brannock_thresher", "duggan_maul");
    [Address("Show/Pictures/Campaign/A")] private static SceneObject[] ClassA() => LineUp("velletto_sparra", "tessik_nimbo", "korvo_lancet", "aldwyn_merle");
    [Address("Show/Pictures/Campaign/S")] private static SceneObject[] ClassS() => LineUp("maravel_orcan", "iskarne_umbrel", "obrecht_kelvane", "xarion_null");

    private static SceneObject[] LineUp(string first, string second, string third, string fourth)
    {
        var camera = new Camera { Far = 1500, Near = .2f, FieldOfView = 27 };
        var scene = WorldScenes.Strip(camera,
            new SceneObject("lights") { LampTemplates.SetterWithGroundLights() },
            Car(first, 5.05f, -87), Car(second, 1.68f, -76), Car(third, -1.68f, -104), Car(fourth, -5.05f, -93));
        camera.Transform.Position = new(Place - 12, 1.2f, 0);
        camera.Transform.LookAt(new(Place, 2.1f, 0));
        return scene;
    }

    private static SceneObject Car(string asset, float z, float turn)
    {
        var car = new SceneObject(asset) { new ShownCar { Asset = asset }, new FacesTheStart() };
        car.Transform.SetPose(new(Place + 3, 0, z), Rotation.Euler(0, turn, 0));
        return car;
    }
}
