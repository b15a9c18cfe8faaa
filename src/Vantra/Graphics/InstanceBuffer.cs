using System.Numerics;
using Silk.NET.OpenGL;

namespace Vantra;

/// <summary>The data of one instance of a mesh: four vectors, whose meaning depends on the shader.</summary>
public record struct Instance(Vector4 A, Vector4 B = default, Vector4 C = default, Vector4 D = default);

/// <summary>The instances of a mesh that are drawn in one call.</summary>
public sealed class InstanceBuffer : DeviceObject
{
    private const uint FirstLocation = 8;

    private Instance[] _instances = [];
    private uint _buffer;
    private bool _changed;
    private CachedHash _hash;

    public InstanceBuffer(params ReadOnlySpan<Instance> instances) => Set(instances);

    public int Count { get; private set; }

    public ReadOnlySpan<Instance> Instances => _instances.AsSpan(0, Count);

    public void Set(ReadOnlySpan<Instance> instances) => instances.CopyTo(Rewrite(instances.Length));

    /// <summary>Returns the memory for a number of instances, all of which must be written before the next draw.</summary>
    public Span<Instance> Rewrite(int count)
    {
        // Grows by at least half, since smoke adds a few instances in every frame.
        if (_instances.Length < count) _instances = new Instance[Math.Max(count, _instances.Length * 3 / 2)];
        (Count, _changed) = (count, true);
        _hash.MarkWritten();
        return _instances.AsSpan(0, count);
    }

    internal void AddTo(ref PictureHash hash) => _hash.AddTo(ref hash, Instances);

    /// <summary>Adds the instances to the bound vertex array; returns false when there are none.</summary>
    internal unsafe bool Connect(GraphicsDevice device)
    {
        if (Count == 0 || !this.Exists()) return false;
        var gl = device.Gl;
        if (AttachTo(device))
        {
            _buffer = gl.GenBuffer();
            _changed = true;
        }
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _buffer);
        if (_changed)
        {
            _changed = false;
            fixed (Instance* data = _instances)
                gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)(Count * sizeof(Instance)), data, BufferUsageARB.StreamDraw);
        }
        for (uint i = 0; i < 4; i++)
        {
            gl.EnableVertexAttribArray(FirstLocation + i);
            gl.VertexAttribPointer(FirstLocation + i, 4, VertexAttribPointerType.Float, false, (uint)sizeof(Instance), (void*)(i * sizeof(Vector4)));
            gl.VertexAttribDivisor(FirstLocation + i, 1);
        }
        return true;
    }

    protected override void OnDestroyed() => Device?.Gl.DeleteBuffer(_buffer);
}
