using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>Covers the picture of its camera with a full-screen quad after rendering, while a material is set.</summary>
public sealed class DrawFullscreenQuad : Component
{
    private readonly Mesh _quad = FullscreenQuad.CreateSimpleMesh("FullscreenQuad");

    public static void OverrideMaterial(Material? mat) => GameLoop.Current.Part<Override>().Material = mat;

    private sealed class Override
    {
        public Material? Material { get; set; }
    }

    protected override void OnEnable() => Camera.Rendered += Draw;
    protected override void OnDisable() => Camera.Rendered -= Draw;

    private void Draw(Camera camera)
    {
        if (camera.Object != Object || GameLoop.Current.Part<Override>().Material is not { } material) return;
        var outer = Graphics.Target;
        Graphics.Target = camera.ActiveTarget;
        Graphics.DrawNow(_quad, Matrix4x4.Identity, material);
        Graphics.Target = outer;
    }
}

/// <summary>Lays a colour over the whole picture while it is enabled.</summary>
public sealed class SetFullScreenQuadMaterialColor : Component
{
    private Material? _instMaterial;

    [Authored(Optional = true)] public Material? MaterialName { get; set; }
    [Authored] public string ColorName { get; set; } = "_Color";
    [Authored] public Color ColorProperty { get; set; }
    [Authored] public bool IsAnimatable { get; set; }

    private static HashSet<SetFullScreenQuadMaterialColor> ActiveColors => GameLoop.Current.Part<HashSet<SetFullScreenQuadMaterialColor>>();

    protected override void OnEnable()
    {
        ActiveColors.Add(this);
        _instMaterial = MaterialName?.Clone();
        Apply();
        DrawFullscreenQuad.OverrideMaterial(_instMaterial);
    }

    protected override void Update()
    {
        if (IsAnimatable) Apply();
    }

    protected override void OnDisable()
    {
        _instMaterial = null;
        ActiveColors.Remove(this);
        if (ActiveColors.Count == 0) DrawFullscreenQuad.OverrideMaterial(null);
    }

    private void Apply() => _instMaterial?.Values.Set(ColorName, ColorProperty);
}
