using System.Numerics;
using SkiaSharp;

namespace Vantra.Ui;

/// <summary>
/// Draws a mesh as an interface graphic, textured with a part of a picture. Vertex positions are relative to the object's size
/// and pivot. Only changed data is recomputed.
/// </summary>
public sealed class MeshImage : Graphic
{
    private SKPoint[] _positions = [], _places = [];
    private SKColor[] _colors = [];
    private ushort[] _indices = [];
    private SKShader? _shader;
    private Mesh? _builtMesh;
    private Vector2 _builtSize;
    private (Picture?, Area, TextureWrap) _builtFor;
    private SKColor _builtColor;

    [Authored(Optional = true)] public Mesh? Mesh { get; set => SetPaint(ref field, value); }
    [Authored(Optional = true)] public Picture? Sprite { get; set => SetPaint(ref field, value); }

    /// <summary>The part of the sprite that texture coordinates from 0 to 1 cover, in relative coordinates.</summary>
    [Authored] public Area SpriteRect { get; set => SetPaint(ref field, value); } = new(0, 0, 1, 1);

    /// <summary>Whether areas beyond the sprite show its edge or repeat it.</summary>
    [Authored] public TextureWrap WrapMode { get; set => SetPaint(ref field, value); } = TextureWrap.Clamp;

    protected override void Draw(Painter painter, SKRect box)
    {
        if (!Mesh.Exists() || !Build(Mesh, Color.ToSkia(painter.Opacity))) return;
        painter.Canvas.Save();
        painter.Canvas.Translate(box.Left + box.Width * Rect.Pivot.X, box.Bottom - box.Height * Rect.Pivot.Y);
        using (var paint = new SKPaint { Shader = _shader, Color = SKColors.White, IsAntialias = true })
            painter.Canvas.DrawVertices(
                SKVertexMode.Triangles, _positions, Sprite is null ? null : _places, _colors,
                SKBlendMode.Modulate, _indices, paint);
        painter.Canvas.Restore();
    }

    private bool Build(Mesh mesh, SKColor color)
    {
        var isNew = _builtMesh != mesh || _positions.Length != mesh.VertexCount;
        if (isNew && mesh.Positions.Length != mesh.VertexCount)
        {
            Log.Warning($"Mesh must be readable: {mesh}");
            return false;
        }
        if (isNew)
        {
            _builtMesh = mesh;
            (_positions, _places, _colors) = (new SKPoint[mesh.VertexCount], new SKPoint[mesh.VertexCount], new SKColor[mesh.VertexCount]);
            _indices = Array.ConvertAll(mesh.Indices.ToArray(), index => (ushort)index);
        }
        if (isNew || _builtSize != Rect.SizeDelta) Scale(mesh, Rect.SizeDelta);
        if (isNew || _builtFor != (Sprite, SpriteRect, WrapMode)) Cover(mesh);
        if (isNew || _builtColor != color) Array.Fill(_colors, _builtColor = color);
        return true;
    }

    private void Scale(Mesh mesh, Vector2 size)
    {
        _builtSize = size;
        for (var i = 0; i < _positions.Length; i++)
            _positions[i] = new(mesh.Positions[i].X * size.X, -mesh.Positions[i].Y * size.Y);
    }

    private void Cover(Mesh mesh)
    {
        _builtFor = (Sprite, SpriteRect, WrapMode);
        _shader?.Dispose();
        _shader = null;
        if (Sprite is not { } sprite) return;
        var tile = WrapMode == TextureWrap.Clamp ? SKShaderTileMode.Clamp : SKShaderTileMode.Repeat;
        _shader = sprite.Image.ToShader(tile, tile, new SKSamplingOptions(SKFilterMode.Linear));
        var window = sprite.Window;
        for (var i = 0; i < _places.Length; i++)
        {
            var uv = i < mesh.Uv0.Length ? mesh.Uv0[i] : Vector2.Zero;
            var place = window.Min + window.Size * (SpriteRect.Min + uv * SpriteRect.Size);
            // Another sprite may be next to it in the same image.
            if (WrapMode == TextureWrap.Clamp) place = Vector2.Clamp(place, window.Min, window.Max);
            _places[i] = new(place.X * sprite.Image.Width, (1 - place.Y) * sprite.Image.Height);
        }
    }

    protected override void OnDestroyed()
    {
        _shader?.Dispose();
        base.OnDestroyed();
    }
}
