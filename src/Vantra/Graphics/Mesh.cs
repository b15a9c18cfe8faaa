using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Vantra;

public enum MeshTopology
{
    Triangles,
    Points,
}

/// <summary>
/// Vertices and the triangles between them; front faces wind clockwise as seen. Each stream can be replaced alone, in every
/// frame if necessary. The data is uploaded when a device first draws the mesh, so meshes can be built without one.
/// </summary>
public sealed class Mesh : DeviceObject
{
    internal const uint ColorLocation = 5;

    private readonly VertexStream[] _streams =
    [
        new(0, 3), new(1, 3), new(2, 4), new(3, 2), new(4, 2), new(ColorLocation, 4, isBytes: true),
    ];

    private int[] _indices = [];
    private (int Start, int Count)[] _subMeshes = [];
    private bool _indicesChanged;
    private bool _keepsData = true;
    private uint _array, _indexBuffer;
    private CachedHash _positionHash, _colorHash;

    public Mesh(string name = "") => Name = name;

    public MeshTopology Topology { get; set; }

    /// <summary>Set by code, or by <see cref="FitBounds"/> to enclose the vertices.</summary>
    public Box Bounds { get; set; }

    public int VertexCount { get; private set; }

    public int SubMeshCount => _subMeshes.Length;

    /// <summary>Can be read unless <see cref="Upload"/> has discarded the data.</summary>
    public ReadOnlySpan<Vector3> Positions { get => Get<Vector3>(0); set { Set(0, value); VertexCount = value.Length; } }
    public ReadOnlySpan<Vector3> Normals { get => Get<Vector3>(1); set => Set(1, value); }
    public ReadOnlySpan<Vector4> Tangents { get => Get<Vector4>(2); set => Set(2, value); }
    public ReadOnlySpan<Vector2> Uv0 { get => Get<Vector2>(3); set => Set(3, value); }
    public ReadOnlySpan<Vector2> Uv1 { get => Get<Vector2>(4); set => Set(4, value); }

    /// <summary>Four bytes per vertex: red, green, blue, alpha in this order in memory. Vertices are white where there are none.</summary>
    public ReadOnlySpan<uint> Colors { get => Get<uint>(5); set => Set(5, value); }

    /// <summary>Indices of all sub-meshes, one after the other.</summary>
    public ReadOnlySpan<int> Indices => _indices;

    public ReadOnlySpan<int> GetIndices(int subMesh) =>
        _indices.Length == 0 ? default : _indices.AsSpan(_subMeshes[subMesh].Start, _subMeshes[subMesh].Count);

    /// <summary>Sets one list of indices per sub-mesh. Each sub-mesh is drawn with its own material.</summary>
    public void SetIndices(params ReadOnlySpan<int[]> subMeshes)
    {
        _subMeshes = new (int, int)[subMeshes.Length];
        var count = 0;
        for (var i = 0; i < subMeshes.Length; i++)
        {
            _subMeshes[i] = (count, subMeshes[i].Length);
            count += subMeshes[i].Length;
        }
        _indices = new int[count];
        for (var i = 0; i < subMeshes.Length; i++) subMeshes[i].CopyTo(_indices, _subMeshes[i].Start);
        _indicesChanged = true;
    }

    public void FitBounds() => Bounds = Box.Around(Positions);

    /// <summary>Uploads the data to the device, and may then discard the readable copy.</summary>
    public void Upload(bool keepReadable)
    {
        _keepsData = keepReadable;
        if (Graphics.World.Device is { } device) Prepare(device);
    }

    /// <summary>
    /// Adds positions and colours to the hash that shows whether the picture has changed. A mesh that animates only texture coordinates
    /// or normals, which none does so far, must add those as well: otherwise it is redrawn only about five times a second.
    /// </summary>
    internal void AddTo(ref PictureHash hash)
    {
        _positionHash.AddTo(ref hash, Positions);
        _colorHash.AddTo(ref hash, Colors);
    }

    internal int CountTriangles(int subMesh) =>
        Topology == MeshTopology.Triangles && subMesh < _subMeshes.Length ? _subMeshes[subMesh].Count / 3 : 0;

    internal unsafe void Draw(GraphicsDevice device, int subMesh, InstanceBuffer? instances)
    {
        var gl = device.Gl;
        Prepare(device);
        if (subMesh >= _subMeshes.Length) return;
        gl.BindVertexArray(_array);
        var (start, count) = _subMeshes[subMesh];
        if (count == 0) return;
        var type = Topology == MeshTopology.Points ? PrimitiveType.Points : PrimitiveType.Triangles;
        var offset = (void*)(start * sizeof(int));
        if (instances is null)
            gl.DrawElements(type, (uint)count, DrawElementsType.UnsignedInt, offset);
        else if (instances.Connect(device))
            gl.DrawElementsInstanced(type, (uint)count, DrawElementsType.UnsignedInt, offset, (uint)instances.Count);
    }

    private ReadOnlySpan<T> Get<T>(int stream) where T : unmanaged => MemoryMarshal.Cast<byte, T>(_streams[stream].Data);

    private void Set<T>(int stream, ReadOnlySpan<T> values) where T : unmanaged
    {
        _streams[stream].Set(MemoryMarshal.AsBytes(values));
        (stream == 0 ? ref _positionHash : ref _colorHash).MarkWritten();
    }

    private unsafe void Prepare(GraphicsDevice device)
    {
        var gl = device.Gl;
        if (AttachTo(device))
        {
            _array = gl.GenVertexArray();
            _indexBuffer = gl.GenBuffer();
            _indicesChanged = true;
            foreach (var stream in _streams) stream.Forget();
            if (_indices.Length == 0) _subMeshes = []; // the data was lost with an earlier device
        }
        var changed = _indicesChanged;
        foreach (var stream in _streams) changed |= stream.IsChanged;
        if (!changed) return;

        gl.BindVertexArray(_array);
        if (_indicesChanged)
        {
            _indicesChanged = false;
            gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _indexBuffer);
            fixed (int* indices = _indices)
                gl.BufferData(BufferTargetARB.ElementArrayBuffer, (nuint)_indices.Length * sizeof(int), indices, BufferUsageARB.StaticDraw);
        }
        foreach (var stream in _streams) stream.Upload(gl, keepData: _keepsData);
        if (!_keepsData) _indices = [];
    }

    protected override void OnDestroyed()
    {
        if (Device is not { Gl: var gl }) return;
        gl.DeleteVertexArray(_array);
        gl.DeleteBuffer(_indexBuffer);
        foreach (var stream in _streams) stream.Delete(gl);
    }
}

/// <summary>One kind of vertex data with its buffer.</summary>
internal sealed class VertexStream(uint location, int components, bool isBytes = false)
{
    private byte[] _data = [];
    private int _length;
    private uint _buffer;

    public bool IsChanged { get; private set; }

    public ReadOnlySpan<byte> Data => _data.AsSpan(0, _data.Length == 0 ? 0 : _length);

    public void Set(ReadOnlySpan<byte> data)
    {
        if (_data.Length < data.Length) _data = new byte[data.Length];
        data.CopyTo(_data);
        _length = data.Length;
        IsChanged = true;
    }

    /// <summary>Called when the device that had the data is gone.</summary>
    public void Forget()
    {
        _buffer = 0;
        IsChanged = _length > 0;
    }

    public unsafe void Upload(GL gl, bool keepData)
    {
        if (!IsChanged) return;
        IsChanged = false;
        var isNew = _buffer == 0;
        if (isNew) _buffer = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _buffer);
        // Allocates a new store each time, since the device may still be drawing from the old one.
        fixed (byte* data = _data)
            gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)_length, data, isNew ? BufferUsageARB.StaticDraw : BufferUsageARB.StreamDraw);
        if (isNew)
        {
            gl.EnableVertexAttribArray(location);
            gl.VertexAttribPointer(location, components, isBytes ? VertexAttribPointerType.UnsignedByte : VertexAttribPointerType.Float, isBytes, 0, null);
        }
        if (!keepData) _data = [];
    }

    public void Delete(GL gl)
    {
        if (_buffer != 0) gl.DeleteBuffer(_buffer);
    }
}
