using System.Numerics;

namespace Vantra;

/// <summary>
/// What can be seen from one place in all directions, for shaders that look it up. Either given, or drawn when code
/// asks for it.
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

    /// <summary>The room that it stands for, round its object.</summary>
    [Authored] public Vector3 Size { get; set; } = new(10);

    /// <summary>The walls of the room count as near, not endlessly far.</summary>
    [Authored] public bool IsBoxProjected { get; set; }
    [Authored] public float Intensity { get; set; } = 1;

    /// <summary>Where rooms overlap the higher one is taken.</summary>
    [Authored] public int Importance { get; set; } = 1;

    /// <summary>Pixels along each side.</summary>
    [Authored] public int Resolution { get; set; } = 128;
    [Authored] public bool IsHdr { get; set; }

    /// <summary>Six pictures to +x, -x, +y, -y, +z, -z that are used instead of drawn ones.</summary>
    [Authored(Optional = true)] public Texture[]? CustomPictures { get; set; }

    /// <summary>The six pictures; null where nothing was given or drawn.</summary>
    public IReadOnlyList<Texture?> Pictures => CustomPictures ?? (IReadOnlyList<Texture?>)_drawn;

    /// <summary>Draws all six sides now.</summary>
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
