using System.Numerics;
using QVX.Presentation;
using Util;
using Vantra;
using Vantra.Audio;

namespace QVX.Render;

/// <summary>
/// Creates the strip and the garage with what every scene there needs: cameras, the tuned post-processing chain and the graphics
/// controller. Callers add cars and move the camera.
/// </summary>
public static class WorldScenes
{
    public static SceneObject[] Strip(Camera camera, params ReadOnlySpan<SceneObject> more) => [StripWorld.Create(), Stage(camera), .. more];

    public static SceneObject[] Garage(Camera camera, params ReadOnlySpan<SceneObject> more) => [GarageWorld.Create(), Stage(camera), .. more];

    /// <summary>Creates the main camera, the quad camera that brings the finished picture to the screen, and the graphics controller.</summary>
    /// <param name="isRace">Whether the graphics controller waits for the race to initialise it, once the cars are placed.</param>
    public static SceneObject Stage(Camera camera, bool isRace = false, TimeOfDay hour = TimeOfDay.Night)
    {
        var quad = new Camera { Order = 10, CullingMask = 0, Clear = CameraClear.Nothing };
        var chain = new PostProcessor
        {
            BloomTreshold = .9f, BloomBoost = 1, BloomSaturationFactor = 1.1f, DefaultColorCorrection = TimeOfDayLight.Of(hour).Grade,
        };
        var effects = new SceneObject("effects", active: isRace) { new MotionBlurEffect() };
        var graphics = new SceneObject("graphics") { chain, new VignetteEffect { Color = Color.Black.WithAlpha(.15f), BeginRadius = .378f, ExpandRadius = .329f } };
        if (isRace)
        {
            var fog = new FogController
            {
                OriginalSettings = new(new(.042f, .023f, .133f), new(.195f, .025f, .138f), 0, 238),
                RainSettings = new(new(.046f, .032f, .15f), new(.2f, .035f, .15f), 0, 190),
            };
            graphics.Add(fog);
            graphics.Add(new RaceGraphicsController { MainCamera = camera, QuadCamera = quad, PostProcessor = chain, FogController = fog });
        }
        else
        {
            graphics.Add(new GraphicsController { MainCamera = camera, QuadCamera = quad, PostProcessor = chain });
        }
        // The chain switches the main camera off and draws with it itself, so that it would not count as the listener.
        return new("stage") { effects, new SceneObject("main camera") { camera, new AudioListener() }, new SceneObject("quad camera") { quad }, graphics };
    }

    /// <summary>Places the camera as in a race: above the middle of the road, with the horizon raised to make room for the dial.</summary>
    public static void LookDownTheStrip(Camera camera, float x)
    {
        camera.Transform.SetPose(new(x, 2, 0), Rotation.Look(Vector3.UnitX));
        GarageCameraMover.SetCameraFieldOfView(camera, 52, new(.5f, 1 - 304 / 1080f));
    }

    [Address("World/Strip")]
    private static SceneObject[] ShowStrip()
    {
        Graphics.Globals.Set("_Speed", 52);
        var camera = new Camera { Far = 1500, Near = .2f };
        var scene = Strip(camera, Car("maravel_orcan", new(60, 0, StripPlan.Lane), 90), Car("velletto_sparra", new(64.5f, 0, -StripPlan.Lane), 90));
        LookDownTheStrip(camera, 60 - 2.3f - 6.4f);
        return scene;
    }

    [Address("World/Sunset")]
    private static SceneObject[] ShowSunset()
    {
        var scene = ShowStrip();
        scene[0].Get<LocationShaderSettings>()!.IsDay = true;
        return scene;
    }

    [Address("World/Start")]
    private static SceneObject[] ShowStart()
    {
        var camera = new Camera { FieldOfView = 34, Far = 1500, Near = .2f };
        var scene = Strip(camera, Car("maravel_orcan", new(-2.6f, 0, StripPlan.Lane), 90), Car("velletto_sparra", new(-2.6f, 0, -StripPlan.Lane), 90));
        camera.Transform.Position = new(4.5f, 1.25f, 7.6f);
        camera.Transform.LookAt(new(-2.2f, .95f, 0));
        return scene;
    }

    [Address("World/Garage")]
    private static SceneObject[] ShowGarage()
    {
        var camera = new Camera { Far = 200, Near = .2f };
        return Garage(camera, Car("maravel_orcan", Vector3.Zero, 0), GarageViews.Rig(camera, "None"));
    }

    /// <summary>From the garage's view to that of the workshop, as the camera glides between two screens.</summary>
    [Address("World/Glide")]
    private static SceneObject[] ShowGlide()
    {
        var camera = new Camera { Far = 200, Near = .2f };
        var rig = GarageViews.Rig(camera, "None");
        rig.Get<FreeLookAxisPresetSetter>()!.SetValue("Upgrade");
        return Garage(camera, Car("maravel_orcan", Vector3.Zero, 0), rig);
    }

    private static SceneObject Car(string asset, Vector3 place, float turn)
    {
        var car = new SceneObject(asset) { new ShownCar { Asset = asset } };
        car.Transform.SetPose(place, Rotation.Euler(0, turn, 0));
        return car;
    }
}
