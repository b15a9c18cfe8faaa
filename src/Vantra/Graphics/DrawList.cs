using System.Numerics;

namespace Vantra;

/// <summary>The draw calls of one camera pass, in their order. The arrays are reused, so a steady frame allocates nothing.</summary>
internal sealed class DrawList
{
    private ulong[] _order = new ulong[256];
    private Item[] _items = new Item[256];
    private int _count;

    /// <summary>Number of soft instances, such as puffs of smoke.</summary>
    public int SoftCopies { get; private set; }

    public record struct Item(
        Mesh Mesh, int SubMesh, Matrix4x4 Matrix, Material Material, PropertySet? Values, InstanceBuffer? Instances);

    public void Clear()
    {
        Array.Clear(_items, 0, _count);
        _count = SoftCopies = 0;
    }

    public void Add(MeshRenderer renderer, Vector3 eye)
    {
        var materials = renderer.Materials;
        if (materials.Length == 0) return;
        var mesh = renderer.Mesh!;
        var matrix = renderer.Transform.LocalToWorld;
        var distance = (renderer.Bounds.Center - eye).Length();
        for (var i = 0; i < mesh.SubMeshCount; i++)
            Put(new(mesh, i, matrix, materials[Math.Min(i, materials.Length - 1)], renderer.ValuesIfAny, renderer.Instances), distance);
    }

    public void Add(in FrameDraw draw, Vector3 eye) =>
        Put(new(draw.Mesh, 0, draw.Matrix, draw.Material, null, null), (draw.Matrix.Translation - eye).Length());

    public ReadOnlySpan<Item> Sorted()
    {
        Array.Sort(_order, _items, 0, _count);
        return _items.AsSpan(0, _count);
    }

    private void Put(in Item item, float distance)
    {
        if (_count == _items.Length)
        {
            Array.Resize(ref _items, _count * 2);
            Array.Resize(ref _order, _count * 2);
        }
        // Opaque objects front to back, since near ones hide the others; transparent ones back to front, since they are blended.
        var queue = item.Material.Queue;
        var bits = BitConverter.SingleToUInt32Bits(distance);
        _order[_count] = (ulong)queue << 32 | (queue < Shader.TransparentQueue ? bits : ~bits);
        _items[_count++] = item;
        if (item.Material.Shader is { IsSoft: true }) SoftCopies += item.Instances?.Count ?? 1;
    }
}
