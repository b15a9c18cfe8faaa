using System.Numerics;

namespace Vantra;

/// <summary>The glare of a lamp that shines into the eye: a sprite of fixed size that faces the camera.</summary>
[RunOrder(FrameStage.LateUpdate, 200)]
public sealed class LensFlare : Component
{
    private readonly InstanceBuffer _instance = new();
    private MeshRenderer? _renderer;

    [Authored] public required Material Material { get; set; }

    /// <summary>Tint of the whole flare; alpha is its strength.</summary>
    [Authored] public Color GlobalTintColor { get; set; } = Color.White;

    /// <summary>Radius in metres.</summary>
    [Authored] public float Size { get; set; } = .5f;

    /// <summary>Whether the flare is only visible from the side to which its object's forward points.</summary>
    [Authored] public bool IsDirected { get; set; } = true;

    protected internal override void OnEnable()
    {
        if (_renderer is null)
        {
            _renderer = new() { Mesh = Sprites.Quad, Material = Material, Instances = _instance, IsHelper = true };
            Object.Add(_renderer);
        }
        _renderer.Enabled = true;
    }

    protected internal override void OnDisable() => _renderer!.Enabled = false;

    protected internal override void LateUpdate()
    {
        var (position, color) = (Transform.Position, GlobalTintColor);
        _instance.Set([new(new(position, Size), new(IsDirected ? Transform.Forward : Vector3.Zero, 0), new(color.R, color.G, color.B, color.A))]);
        _renderer!.WorldBounds = new(position, new(Size));
    }
}
