using System.Numerics;

namespace Vantra;

/// <summary>Draws the recent path of its object as a ribbon that fades and narrows.</summary>
[RunOrder(FrameStage.LateUpdate, 200)]
public sealed class Trail : Component
{
    private readonly List<(Vector3 Position, float Age)> _points = [];
    private readonly InstanceBuffer _segments = new();
    private Instance[] _instances = [];
    private MeshRenderer? _renderer;

    [Authored] public required Material Material { get; set; }

    /// <summary>Whether the trail grows. The existing part stays and fades when this is switched off.</summary>
    [Authored] public bool IsEmitting { get; set; } = true;

    /// <summary>Seconds until a point disappears.</summary>
    [Authored] public float Seconds { get; set; } = .3f;
    [Authored] public float Width { get; set; } = .1f;
    [Authored] public Color Color { get; set; } = Color.White;

    /// <summary>Metres between two points.</summary>
    [Authored] public float Step { get; set; } = .25f;

    protected internal override void OnEnable()
    {
        if (_renderer is null)
        {
            _renderer = new() { Mesh = Sprites.Ribbon, Material = Material, Instances = _segments, WorldBounds = Sprites.Anywhere, IsHelper = true };
            Object.Add(_renderer);
        }
        _points.Clear();
        _segments.Set(Sprites.Nothing);
        _renderer.Enabled = true;
    }

    protected internal override void OnDisable() => _renderer!.Enabled = false;

    protected internal override void LateUpdate()
    {
        if (_points.Count == 0 && !IsEmitting) return;
        for (var i = 0; i < _points.Count; i++) _points[i] = (_points[i].Position, _points[i].Age + GameTime.Delta);
        while (_points.Count > 0 && _points[0].Age > Seconds) _points.RemoveAt(0);
        var here = Transform.Position;
        if (IsEmitting && (_points.Count == 0 || Vector3.Distance(_points[^1].Position, here) >= Step)) _points.Add((here, 0));
        Show(here);
    }

    private void Show(Vector3 here)
    {
        var ends = _points.Count + (IsEmitting ? 1 : 0);
        var count = Math.Max(ends - 1, 0);
        if (_instances.Length < count) _instances = new Instance[count * 2];
        var bounds = new Box(here, Vector3.Zero);
        for (var i = 0; i < count; i++)
        {
            var from = _points[i];
            var to = i + 1 < _points.Count ? _points[i + 1] : (Position: here, Age: 0f);
            var (old, young) = (1 - from.Age / Seconds, 1 - to.Age / Seconds);
            _instances[i] = new(new(from.Position, Width * old), new(to.Position, Width * young),
                new(Color.R, Color.G, Color.B, Color.A), new(old, young, 0, 0));
            bounds = bounds.Including(from.Position);
        }
        _segments.Set(_instances.AsSpan(0, count));
        _renderer!.WorldBounds = bounds.Grow(Width);
    }
}
