using System.Numerics;
using Vantra;
using Vyro;

namespace QVX.Race;

/// <summary>Draws the skid mark of a sliding tyre; belongs on the locator of a wheel.</summary>
public sealed class WheelSkidMark : Component
{
    private const float FaintestMark = .05f;

    private Vantra.Material? _material;
    private IWheel? _wheel;
    private WheelSkidMarkRenderer? _renderer;

    /// <summary>Index of the patch that the wheel draws into. The wheel keeps it after its mark has ended.</summary>
    internal int PatchIndex { get; set; }

    /// <summary>Last edge of the current mark; null while the wheel leaves none.</summary>
    internal PatchEdge? LastEdge { get; set; }

    public void Init(IWheel wheel, Vantra.Material? material) => (_wheel, _material) = (wheel, material);

    protected override void OnStart() => _renderer = WheelSkidMarkRenderer.Of(Object.Scene!, _material, Object.Layer);

    protected override void Update()
    {
        if (_wheel is { } wheel && _renderer.Exists()) _renderer.Mark(this, FindEdge(wheel));
    }

    protected override void OnDestroy()
    {
        if (_renderer.Exists()) _renderer.Forget(this);
    }

    private PatchEdge? FindEdge(IWheel wheel)
    {
        var volume = wheel.GetSkidVolume();
        if (volume <= FaintestMark || !wheel.GetPatch(out var left, out var right, out var centre, out _)) return null;
        // The centre lies below the tyre's inner face, the mark below its tread.
        centre += Transform.Right * Transform.LocalScale.X / 2;
        var half = (right - left) / 2;
        return new(centre - half, centre + half, volume);
    }
}

/// <summary>A line across a skid mark, in world space.</summary>
internal readonly record struct PatchEdge(Vector3 Left, Vector3 Right, float Intensity);
