using System.Numerics;
using QVX.Render;
using Vantra;

namespace QVX.Presentation;

/// <summary>A photographer's hall: soft boxes over the car, no lamps of a world. One picture at a time, of one car.</summary>
internal sealed class Studio : IDisposable
{
    /// <summary>What shaders are told for a photograph, whatever the scene outside needs.</summary>
    private static readonly (string Keyword, bool IsOn)[] Air =
    [
        ("STUDIO", true), (GraphicsController.MediumQualityShaders, true), ("INDOORS", false), ("DAYLIGHT", false),
        (PostProcessorCommon.WriteBloomAndDepthKeyword, false), (PostProcessorCommon.WriteBloomOnlyKeyword, false),
    ];

    private readonly SceneObject _root;
    private static readonly Color Hall = new(.118f, .127f, .149f);

    private readonly Camera _camera = new() { Enabled = false, Near = .3f, Far = 80 };

    /// <summary>Only there while a picture is taken: the studio may stand in the middle of a garage that the player sees.</summary>
    private readonly MeshRenderer _floor = new() { Enabled = false, Mesh = CreateFloor(), Material = new("Cars/Studio") };

    public Studio()
    {
        Graphics.Globals.Set("_Noise", NoiseTexture.Shared);
        _root = new("studio") { new SceneObject("floor") { _floor }, new SceneObject("camera") { _camera } };
        Scenes.Active.Add(_root);
    }

    /// <summary>Where the car is to stand.</summary>
    public Transform Middle => _root.Transform;

    /// <summary>What it photographs, where other things stand around.</summary>
    public uint SeenLayers { set => _camera.CullingMask = value; }

    /// <param name="turn">Degrees round the car from its nose; 90 shows its right side.</param>
    /// <param name="rise">Degrees above the road.</param>
    /// <param name="height">Of the point that is looked at.</param>
    /// <param name="backdrop">Stands for floor and wall.</param>
    /// <param name="ahead">How far that point lies before the car's middle: to show a part of it.</param>
    public void Shoot(RenderTarget target, Vector2 footprint, float turn, float rise, float distance, float fieldOfView,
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
        var outside = Array.ConvertAll(Air, static air => (air.Keyword, IsOn: Graphics.HasKeyword(air.Keyword)));
        try
        {
            Set(Air);
            _camera.Render(target);
        }
        finally
        {
            Set(outside);
            _floor.Enabled = false;
        }
    }

    public void Dispose() => _root.DestroyNow();

    private static void Set((string Keyword, bool IsOn)[] air)
    {
        foreach (var (keyword, isOn) in air) Graphics.SetKeyword(keyword, isOn);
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
