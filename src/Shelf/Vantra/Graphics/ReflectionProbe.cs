using System.Numerics;

namespace Vantra;

/// <summary>
/// The surroundings of a position in all directions, for reflections in shaders. Uses custom pictures or renders its own
/// on request.
/// </summary>
public sealed class ReflectionProbe : Component
{
    private static readonly (Vector3 Forward, Vector3 Up)[] Sides =
    [
        (Vector3.UnitX, Vector3.UnitY), (-Vector3.UnitX, Vector3.UnitY), (Vector3.UnitY, -Vector3.UnitZ),
        (-Vector3.UnitY, Vector3.UnitZ), (Vector3.UnitZ, Vector3.UnitY), (-Vector3.UnitZ, Vector3.UnitY),
    ];

    private readonly Camera _camera = new() { Enabled = false, FieldOfView = 90, Aspect = 1 };
    private readonly RenderTarget?[] _drawn = new RenderTarget?[Sides.Length];

    /// <summary>Size of the box in which the probe applies, centred on its object.</summary>
    [Authored] public Vector3 Size { get; set; } = new(10);

    /// <summary>Whether reflections assume surroundings at the walls of the box instead of infinitely far away.</summary>
    [Authored] public bool IsBoxProjected { get; set; }
    [Authored] public float Intensity { get; set; } = 1;

    /// <summary>Where boxes overlap, the probe with the highest value is used.</summary>
    [Authored] public int Importance { get; set; } = 1;

    /// <summary>Width and height of each side, in pixels.</summary>
    [Authored] public int Resolution { get; set; } = 128;
    [Authored] public bool IsHdr { get; set; }

    /// <summary>Six pictures towards +x, -x, +y, -y, +z, -z that replace rendered ones.</summary>
    [Authored(Optional = true)] public Texture[]? CustomPictures { get; set; }

    /// <summary>The six pictures; entries are null until they are rendered.</summary>
    public IReadOnlyList<Texture?> Pictures => CustomPictures ?? (IReadOnlyList<Texture?>)_drawn;

    /// <summary>Renders all six sides.</summary>
    public void Render()
    {
        if (_camera.Object is null) _ = new SceneObject("probe camera") { _camera };
        for (var i = 0; i < Sides.Length; i++)
        {
            var target = _drawn[i];
            if (target is null || target.Width != Resolution)
            {
                target?.DestroyNow();
                _drawn[i] = target = new($"{Object.Name} {i}", Resolution, Resolution, depthBits: 24);
            }
            _camera.Transform.SetPose(Transform.Position, Rotation.Look(Sides[i].Forward, Sides[i].Up));
            _camera.Render(target);
        }
    }

    protected override void OnDestroy()
    {
        foreach (var target in _drawn) target?.DestroyNow();
    }
}
