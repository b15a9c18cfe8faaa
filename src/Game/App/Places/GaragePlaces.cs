using System.Numerics;
using Q2X.Dealer;
using Q2X.Unlock;
using QVX.Presentation;
using QVX.Render;
using Vantra;
using Vyro.Common;

namespace QVX;

/// <summary>The places behind the menus, each with a platform that shows a car: a bay of the garage, or the strip at night.</summary>
internal static class GaragePlaces
{
    private const float At = 58, Heading = 90, RestSeconds = 15;

    /// <summary>Turns the rims to a camera that sees the car's left side.</summary>
    private const float Steer = -.5f;

    private static readonly Box OnStrip = new(new(At, .65f, StripPlan.Lane), new(2.3f, .65f, .95f));

    [Address(SceneLoader.HomeSceneName)]
    private static SceneObject[] Home() => Strip("Main", SceneLoader.HomeSceneName, new SceneObject("neighbour") { new ParkedCar { Place = new(At - 4.6f, 0, -StripPlan.Lane) } });

    [Address(SceneLoader.WorkshopSceneName)]
    private static SceneObject[] Workshop() => Bay(SceneLoader.WorkshopSceneName, Smoke());

    [Address(SceneLoader.ClubWorkshopSceneName)]
    private static SceneObject[] ClubWorkshop() => Bay(SceneLoader.ClubWorkshopSceneName, Smoke(), view: "ClubGarage");

    [Address(SceneLoader.DealerSceneName)]
    private static SceneObject[] Dealer() => Bay(SceneLoader.DealerSceneName, follow: static view => new DealerScene { FreeView = view });

    [Address(SceneLoader.UnlockSceneName)]
    private static SceneObject[] Unlock() => Strip("NewCarComes", SceneLoader.UnlockSceneName, CarUnlockScene.Build(), steer: -Steer);

    private static SceneObject Smoke() => Assets.Load<SceneObject>("CarVfx/GarageSmoke")!.Copy();

    /// <param name="follow">Creates the component that reacts to the turntable.</param>
    private static SceneObject[] Bay(string name, SceneObject? more = null, Func<GarageFreeViewCameraController, Component>? follow = null, string view = "None")
    {
        var camera = new Camera { Far = 200, Near = .2f };
        var rig = GarageViews.Rig(camera, view, rigName: name);
        // The turntable turns the car, so the camera does not move round it; higher up, the light gates would be in its way.
        var free = new GarageFreeViewCameraController { ViewController = rig.Get<FreeLookAxisPresetSetter>()!, AzimuthSpeed = 0, PolarMax = 12, DistanceMin = 7, DistanceMax = 11.5f };
        rig.Add(free);
        var turntable = Turntable(rig, Vector3.Zero, 0, Steer, follow?.Invoke(free));
        List<SceneObject> parts = [rig, .. turntable, new("rest") { new GarageViewCarController { Podium = turntable[1].Find("platform")!.Transform, RestSeconds = RestSeconds } }];
        if (more is not null) parts.Add(more);
        return AdditiveScene.Of(WorldScenes.Garage(camera, [.. parts]));
    }

    private static SceneObject[] Strip(string view, string name, SceneObject more, float steer = Steer)
    {
        var camera = new Camera { Far = 1500, Near = .2f };
        var rig = GarageViews.Rig(camera, view, OnStrip, Heading, name);
        return AdditiveScene.Of(WorldScenes.Strip(camera, [rig, more, .. Turntable(rig, new(At, 0, StripPlan.Lane), Heading, steer)]));
    }

    /// <param name="heading">Heading of the car. The turntable itself rests at 0, and returns there.</param>
    private static SceneObject[] Turntable(SceneObject rig, Vector3 place, float heading, float steer, Component? turning = null)
    {
        var lamps = LampTemplates.Setter();
        var beam = LightSweep.Build(out var sweep);
        var platform = new SceneObject("platform")
        {
            new CarPlatform
            {
                SteerAngle = steer, InitialGravity = (Vector3)PhysicsConstants.Gravity,
                CarLightsSetter = lamps, View = rig.Get<FreeLookAxisPresetSetter>(), Sweep = sweep,
            },
        };
        platform.Transform.LocalRotation = Rotation.Euler(0, heading, 0);
        var turntable = new SceneObject("turntable") { new PlatformRotator { RotateAlways = true }, platform };
        if (turning is not null) turntable.Add(turning);
        turntable.Transform.LocalPosition = place;
        return [new("lamps") { lamps }, turntable, beam];
    }
}
