/*
 * Draws one point for each texel of a small colour map, so that a flare element keeps its place
 * there, which GetTexcoord returns. SetVisibilityId and SetColors fill arrays by element index,
 * and Update uploads the colours and draws all the points with the visibility map as input.
 * Elements beyond the given data are drawn in StubColor.
 */
using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>Writes the colour of every flare element, dimmed by the visible share of its lamp.</summary>
internal sealed class ColorPass
{
    private const uint StubColor = 0xFF000000;

    private readonly Material _material = new("Postprocess/ColorUpdater");
    private readonly DynamicMesh _mesh = new("ColorPass", MeshTopology.Points);
    private readonly Vector2[] _colorSampleTexcoord, _texcoord;
    private readonly uint[] _colors;
    private int _texcoordSize, _colorsSize;

    public ColorPass(int width, int height)
    {
        (var places, _colorSampleTexcoord) = TexelGrid.Create(width, height);
        _texcoord = new Vector2[places.Length];
        _colors = new uint[places.Length];
        Array.Fill(_colors, StubColor);
        _mesh.SetPersistentVertices(places);
        _mesh.SetPersistentUv0(_texcoord);
        _mesh.SetPersistentColors(_colors);
        _mesh.SetPersistentIndices([.. Enumerable.Range(0, places.Length)]);
    }

    public Vector2 GetTexcoord(int index) => _colorSampleTexcoord[index];

    public void SetVisibilityId(ReadOnlySpan<int> visId, Func<int, Vector2> lut)
    {
        var count = Math.Min(visId.Length, _texcoord.Length);
        for (var i = 0; i < count; i++) _texcoord[i] = lut(visId[i]);
        // Only entries left from the previous call need a reset: after 10 elements, a call with 6
        // clears entries 6 to 9.
        if (count < _texcoordSize) _texcoord.AsSpan(count, _texcoordSize - count).Clear();
        _texcoordSize = count;
        _mesh.SetPersistentUv0(_texcoord);
    }

    /// <summary>
    /// Changes the array only; the mesh receives the colours in the next Update.
    /// </summary>
    public void SetColors(ReadOnlySpan<uint> vertexColor)
    {
        var count = Math.Min(vertexColor.Length, _colors.Length);
        vertexColor[..count].CopyTo(_colors);
        if (count < _colorsSize) _colors.AsSpan(count, _colorsSize - count).Fill(StubColor);
        _colorsSize = count;
    }

    public void Update(Texture visibilityMap)
    {
        _material.Values.Set(Snid.MainTex, visibilityMap);
        _mesh.SetDynamicColors(_colors);
        Graphics.DrawNow(_mesh.Current, Matrix4x4.Identity, _material);
        // Swapped after drawing, because Current must remain the mesh that was just filled until
        // it is drawn.
        _mesh.Swap();
    }

    public void Destroy()
    {
        _mesh.DestroyImmediate();
        _material.DestroyNow();
    }
}
