using System.Numerics;
using Vantra;

namespace QVX.Race;

/// <summary>
/// Draws all skid marks of a scene in one mesh. A straight mark is one quad, however long; a bend starts a new one. When all quads are
/// used, the oldest that no wheel draws into is reused.
/// </summary>
public sealed class WheelSkidMarkRenderer : Component
{
    private const int PatchesCount = 8;

    /// <summary>Shortest distance in metres by which a mark grows.</summary>
    private const float ShortestStep = .1f;

    /// <summary>Bounds that are always in view: marks lie all along the strip.</summary>
    private static readonly Box AlwaysVisible = new(Vector3.Zero, new(5000));

    private readonly PatchArrays _arrays = new(PatchesCount);
    private readonly Patch[] _patches = new Patch[PatchesCount];
    private readonly HashSet<WheelSkidMark> _wheels = [];
    private Mesh? _mesh;
    private Material? _material;
    private bool _isMeshDirty;
    private int _lastFoundPatchIndex;

    /// <summary>Four corners for each patch; they coincide in a patch that was never used.</summary>
    internal ReadOnlySpan<Vector3> Vertices => _arrays.Vertices;

    /// <summary>Returns the renderer of a scene, which is created on first use.</summary>
    internal static WheelSkidMarkRenderer Of(Scene scene, Material? material, int layer)
    {
        foreach (var root in scene.Roots)
            if (root.Get<WheelSkidMarkRenderer>() is { } known) return known;
        var renderer = new WheelSkidMarkRenderer { _material = material };
        scene.Add(new SceneObject("WheelSkidMarkRenderer") { renderer });
        renderer.Object.Layer = layer;
        return renderer;
    }

    /// <param name="edge">Current edge of the wheel's mark; null if it leaves none.</param>
    internal void Mark(WheelSkidMark wheel, PatchEdge? edge)
    {
        _wheels.Add(wheel);
        if (edge is not { } now)
        {
            wheel.LastEdge = null;
            return;
        }
        if (wheel.LastEdge is not { } last)
        {
            if (!TakePatch(wheel, now, now)) return;
        }
        else
        {
            if (Vector3.Distance(last.Left, now.Left) < ShortestStep) return;
            if (!_patches[wheel.PatchIndex].Stretch(now) && !TakePatch(wheel, now, last)) return;
            _isMeshDirty = true;
        }
        wheel.LastEdge = now;
    }

    internal void Forget(WheelSkidMark wheel) => _wheels.Remove(wheel);

    protected override void OnWake()
    {
        for (var i = 0; i < _patches.Length; i++) _patches[i] = new(i, _arrays);
        _mesh = _arrays.CreateMesh("WheelSkidMarks");
        _mesh.Bounds = AlwaysVisible;
    }

    protected override void LateUpdate()
    {
        if (_isMeshDirty) _arrays.Upload(_mesh!);
        _isMeshDirty = false;
        if (_material.Exists()) Graphics.Draw(_mesh!, Matrix4x4.Identity, _material, Object.Layer);
    }

    protected override void OnDestroy() => _mesh?.DestroyNow();

    /// <summary>Starts a new patch for a wheel. Returns false if wheels hold all others; the mark then waits.</summary>
    private bool TakePatch(WheelSkidMark wheel, PatchEdge end, PatchEdge start)
    {
        if (FindNextPatch() is not { } index) return false;
        _lastFoundPatchIndex = wheel.PatchIndex = index;
        _patches[index].Begin(start, end);
        return true;
    }

    private int? FindNextPatch()
    {
        for (var step = 1; step < PatchesCount; step++)
        {
            var index = (_lastFoundPatchIndex + step) % PatchesCount;
            if (!IsTaken(index)) return index;
        }
        return null;
    }

    private bool IsTaken(int index)
    {
        foreach (var wheel in _wheels)
            if (wheel.PatchIndex == index) return true;
        return false;
    }

    private sealed class Patch(int index, PatchArrays mesh) : PatchMesh(index, mesh)
    {
        private const float SharpestBend = 8;

        private PatchEdge _start, _end;
        private Vector3 _direction;

        public void Begin(PatchEdge start, PatchEdge end)
        {
            _start = start;
            _direction = Maths.Normalize(end.Left - start.Left);
            MoveEnd(end);
        }

        /// <summary>Extends the patch to a new edge. Returns false if the track has left the direction of the patch.</summary>
        public bool Stretch(PatchEdge end)
        {
            var step = Maths.Normalize(end.Left - _end.Left);
            var goesOn = _direction == Vector3.Zero || step == Vector3.Zero
                ? _direction == step
                : Maths.Angle(_direction, step) < SharpestBend;
            if (goesOn) MoveEnd(end);
            return goesOn;
        }

        private void MoveEnd(PatchEdge end)
        {
            _end = end;
            Update(_start.Right, _start.Left, end.Right, end.Left, _start.Intensity);
        }
    }
}
