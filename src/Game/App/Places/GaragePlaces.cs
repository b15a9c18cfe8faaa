using System.Numerics;
using QVX.Render;
using Vantra;

namespace QVX;

/// <summary>The rooms behind the menus: one bay, seen from where each of them needs it.</summary>
internal static class GaragePlaces
{
    [Address(SceneLoader.HomeSceneName)]
    private static SceneObject[] Home() => Bay(azimuth: 70, polar: -3, distance: 8.2f, new(1062 / 1920f, .5f), (10.8f, 17));

    [Address(SceneLoader.WorkshopSceneName)]
    private static SceneObject[] Workshop() => Bay(azimuth: 50, polar: 1, distance: 10.3f, new(.5f, .5f));

    [Address(SceneLoader.ClubWorkshopSceneName)]
    private static SceneObject[] ClubWorkshop() => Workshop();

    [Address(SceneLoader.DealerSceneName)]
    private static SceneObject[] Dealer() => Workshop();

    [Address(SceneLoader.UnlockSceneName)]
    private static SceneObject[] Unlock() => Bay(azimuth: 122, polar: -2, distance: 9.9f, new(1366 / 1920f, .5f), (12.8f, 24));

    /// <param name="azimuth">90 is the side, less is towards the nose.</param>
    /// <param name="center">Where the car's middle stands in the picture.</param>
    /// <param name="blur">Metres from which on it begins and is full.</param>
    private static SceneObject[] Bay(float azimuth, float polar, float distance, Vector2 center, (float Start, float Stop)? blur = null)
    {
        var camera = new Camera { Far = 200, Near = .2f };
        var mover = new GarageCameraMover { MainCamera = camera };
        mover.Init(new(0, .62f, 0), distance, polar, azimuth, fov: 27, center);
        var rig = new SceneObject("rig") { mover };
        if (blur is { } range) rig.Add(new DepthOfFieldEffect { StartDistance = range.Start, StopDistance = range.Stop });
        return AdditiveScene.Of(WorldScenes.Garage(camera, rig, new SceneObject("platform") { new CarPlatform() }));
    }
}
