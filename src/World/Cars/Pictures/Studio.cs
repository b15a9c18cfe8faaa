using System.Numerics;
using QVX.Render;
using Vantra;

namespace QVX.Presentation;

/// <summary>A photo studio: soft boxes above the car, and no lamps of the scene. Renders one car at a time.</summary>
internal sealed class Studio : IDisposable
{
    /// <summary>Shader keywords for a picture, whatever the scene outside needs.</summary>
    private static readonly (string Keyword, bool IsOn)[] Keywords =
    [
        ("STUDIO", true), (GraphicsController.MediumQualityShaders, true), ("INDOORS", false), ("DAYLIGHT", false),
        (PostProcessorCommon.WriteBloomAndDepthKeyword, false), (PostProcessorCommon.WriteBloomOnlyKeyword, false),
    ];

    private readonly SceneObject _root;
    private static readonly Color Hall = new(.118f, .127f, .149f);

    private readonly Camera _camera = new() { Enabled = false, Near = .3f, Far = 80 };

    /// <summary>Enabled only while a picture is taken, because the studio may stand in the middle of a garage that the player sees.</summary>
    private readonly MeshRenderer _floor = new() { Enabled = false, Mesh = CreateFloor(), Material = new("Cars/Studio") };

    public Studio()
    {
        Graphics.Globals.Set("_Noise", NoiseTexture.Shared);
        _root = new("studio") { new SceneObject("floor") { _floor }, new SceneObject("camera") { _camera } };
        Scenes.Active.Add(_root);
    }

    /// <summary>Where the car is to stand.</summary>
    public Transform Middle => _root.Transform;

    /// <summary>Layers that are rendered, if other objects stand nearby.</summary>
    public uint CullingMask { set => _camera.CullingMask = value; }

    /// <param name="turn">Degrees round the car from its nose; 90 shows its right side.</param>
    /// <param name="rise">Degrees above the road.</param>
    /// <param name="height">Height of the point that the camera looks at.</param>
    /// <param name="backdrop">Replaces floor and wall with one colour.</param>
    /// <param name="ahead">Distance of that point in front of the car's centre, for a picture of one part.</param>
    public void Render(RenderTarget target, Vector2 footprint, float turn, float rise, float distance, float fieldOfView,
        float height = .55f, Color? backdrop = null, float ahead = 0)
    {
        _floor.Enabled = backdrop is null;
        _camera.Background = backdrop ?? Hall;
        _floor.Values.Set("_Footprint", footprint);
        var (sin, cos) = MathF.SinCos(Maths.ToRadians(turn));
        var (up, flat) = MathF.SinCos(Maths.ToRadians(rise));
        var middle = new Vector3(0, height, ahead);
        _camera.FieldOfView = fieldOfView;
        _camera.Aspect = target.Width / (float)target.Height;
        _camera.Transform.Position = middle + new Vector3(sin * flat, up, cos * flat) * distance;
        _camera.Transform.LookAt(middle, rise > 80 ? Vector3.UnitX : Vector3.UnitY);
        var outside = Array.ConvertAll(Keywords, static keyword => (keyword.Keyword, IsOn: Graphics.HasKeyword(keyword.Keyword)));
        try
        {
            Set(Keywords);
            _camera.Render(target);
        }
        finally
        {
            Set(outside);
            _floor.Enabled = false;
        }
    }

    public void Dispose() => _root.DestroyNow();

    private static void Set((string Keyword, bool IsOn)[] keywords)
    {
        foreach (var (keyword, isOn) in keywords) Graphics.SetKeyword(keyword, isOn);
    }

    private static Mesh CreateFloor()
    {
        const float half = 60;
        var mesh = new Mesh("studio floor") { Positions = [new(-half, 0, -half), new(-half, 0, half), new(half, 0, half), new(half, 0, -half)] };
        mesh.SetIndices([0, 1, 2, 0, 2, 3]);
        mesh.FitBounds();
        return mesh;
    }
}
