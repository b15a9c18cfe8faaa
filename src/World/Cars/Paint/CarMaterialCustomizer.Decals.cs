using System.Numerics;
using Vantra;

namespace QVX.Customizer;

// Decals are part of the paint: they are projected onto the body whenever the paint map is drawn.
public sealed partial class CarMaterialCustomizer
{
    private const float ProjectionPlaneWidth = 4, ProjectionPlaneHeight = 2;

    /// <summary>How soft the edge of a shape is, in metres.</summary>
    private const float Softness = .0063096f;

    private static readonly PropertyId ObjectToProjectorProperty = "_ObjectToProjector", UvAreaProperty = "_uvArea", CurLayerTextureProperty = "_curLayerTexture",
        AlphaMinProperty = "_alphaMin", AlphaMaxProperty = "_alphaMax";

    /// <param name="IsShape">Whether the texture is a mask that is filled with <see cref="Color"/>, not a picture.</param>
    /// <param name="Angle">Degrees.</param>
    /// <param name="Scale">Half its width in metres.</param>
    /// <param name="Position">Centre of the decal on the <see cref="ProjectionPlane"/>.</param>
    public readonly record struct DecalData(DecalView Side, bool IsShape, Texture Tex2D, float Angle, float Scale, Vector2 Position, bool Flipped, Color? Color)
    {
        public Vector2 GetSizeInMeters() => new(Flipped ? -Scale : Scale, Scale * Tex2D.Height / Tex2D.Width);

        /// <summary>Returns the range of mask values on either side of the edge that is blended.</summary>
        public float GetDelta() => Math.Clamp(Softness / Scale, 0, .5f);
    }

    private sealed class Projectors
    {
        public Material DecalImageMaterial { get; } = new("ShaderLibrary/Decal/ProjectDecalToTexture");
        public Material DecalShapeMaterial { get; } = new("ShaderLibrary/Decal/ProjectDecalToTexture_Shape");
    }

    public static ProjectionPlane GetProjectionPlane(Transform body, DecalView side)
    {
        var (ahead, up, right) = (body.Forward * ProjectionPlaneWidth, body.Up * ProjectionPlaneHeight, body.Right * ProjectionPlaneHeight);
        return side switch
        {
            DecalView.LEFT => new(body.Position + ahead / 2, -ahead, up),
            DecalView.RIGHT => new(body.Position - ahead / 2, ahead, up),
            _ => new(body.Position + ahead / 2 - right / 2, -ahead, right),
        };
    }

    /// <summary>Returns the range that a side covers across the paint map.</summary>
    public static Vector2 GetDecalViewUVArea(DecalView side) => side switch
    {
        DecalView.LEFT => new(0, .25f),
        DecalView.RIGHT => new(.75f, 1),
        _ => new(.25f, .75f),
    };

    private static void DrawDecals(CarGeometry geometry, IReadOnlyList<DecalData> decals)
    {
        foreach (var decal in decals) DrawDecal(geometry, decal);
    }

    private static void DrawDecal(CarGeometry geometry, in DecalData decal)
    {
        var projectors = GameLoop.Current.Part<Projectors>();
        var projector = decal.IsShape ? projectors.DecalShapeMaterial : projectors.DecalImageMaterial;
        var toDecal = GetProjectionPlane(geometry.BodyLocator, decal.Side).WorldToDecal(decal.Position, decal.GetSizeInMeters(), decal.Angle);
        projector.Values.Set(UvAreaProperty, GetDecalViewUVArea(decal.Side));
        projector.Values.Set(CurLayerTextureProperty, decal.Tex2D);
        if (decal.IsShape)
        {
            projector.Color = decal.Color ?? Color.White;
            projector.Values.Set(AlphaMinProperty, .5f - decal.GetDelta());
            projector.Values.Set(AlphaMaxProperty, .5f + decal.GetDelta());
        }
        foreach (var cache in geometry.MeshRenderers)
        {
            var part = cache.MeshRenderer;
            if (!part.Object.ActiveInHierarchy || !CarPaintMaterialLibrary.IsCarPaint(cache.SharedMaterial) || part.Object.Name.Contains("nodecal")) continue;
            projector.Values.Set(ObjectToProjectorProperty, part.Transform.LocalToWorld * toDecal);
            Graphics.DrawNow(part.Mesh!, Matrix4x4.Identity, projector);
        }
    }
}
