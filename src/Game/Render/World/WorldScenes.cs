using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>
/// The two worlds with what every scene of them needs: cameras, the chain in its tuning, the tier. Others add cars and
/// move the camera.
/// </summary>
public static class WorldScenes
{
    /// <summary>Our look: dark stays blue, lamps glow from white up.</summary>
    public static readonly ColorCorrectionAsset Grade = new(new()
    {
        Saturation = 1.08f,
        Contrast = .06f,
        ShadowColor = new(.485f, .495f, .53f),
        HighlightColor = new(.51f, .50f, .49f),
    });

    public static SceneObject[] Strip(Camera camera, params ReadOnlySpan<SceneObject> more) => [StripWorld.Create(), Stage(camera), .. more];

    public static SceneObject[] Garage(Camera camera, params ReadOnlySpan<SceneObject> more) => [GarageWorld.Create(), Stage(camera), .. more];

    /// <summary>The main camera, the quad camera whose turn brings the picture to the screen, and the graphics controller.</summary>
    public static SceneObject Stage(Camera camera)
    {
        var quad = new Camera { Order = 10, CullingMask = 0, Clear = CameraClear.Nothing };
        var chain = new PostProcessor
        {
            BloomTreshold = .9f, BloomBoost = 1, BloomSaturationFactor = 1.1f, DefaultColorCorrection = Grade,
        };
        return new("stage")
        {
            new SceneObject("main camera") { camera },
            new SceneObject("quad camera") { quad },
            new SceneObject("graphics")
            {
                chain,
                new VignetteEffect { Color = Color.Black.WithAlpha(.15f), BeginRadius = .378f, ExpandRadius = .329f },
                new GraphicsController { MainCamera = camera, QuadCamera = quad, PostProcessor = chain },
            },
        };
    }

    [Address("World/Strip")]
    private static SceneObject[] ShowStrip()
    {
        var camera = new Camera { FieldOfView = 52, Far = 1500, Near = .2f };
        var scene = Strip(camera);
        camera.Transform.Position = new(50, 2, .1f);
        camera.Transform.LookAt(new(90, -3.5f, .1f));
        return scene;
    }

    [Address("World/Garage")]
    private static SceneObject[] ShowGarage()
    {
        var camera = new Camera { FieldOfView = 27, Far = 200, Near = .2f };
        var scene = Garage(camera);
        camera.Transform.Position = new(-6.6f, 1.7f, 7.85f);
        camera.Transform.LookAt(new(0, .62f, 0));
        return scene;
    }
}
