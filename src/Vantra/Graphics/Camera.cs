using System.Numerics;

namespace Vantra;

public enum CameraClear
{
    Color,
    Depth,

    /// <summary>For a camera that draws over the whole picture anyway.</summary>
    Nothing,
}

/// <summary>
/// Draws the scene to the screen or to a target. Only this class converts the engine's left-handed space to that of OpenGL:
/// view space looks along -z, clip space runs from -1 to 1. Enabled cameras draw by themselves, in their order; a disabled
/// one only on <see cref="Render"/>.
/// </summary>
public sealed class Camera : Component
{
    private static readonly PropertyId ViewId = "_View", ViewProjectionId = "_ViewProjection", EyeId = "_Eye";
    private static readonly PropertyId ClipToWorldId = "_ClipToWorld";
    private static readonly PropertyId TargetSizeId = "_TargetSize", PixelId = "_PixelAngle";

    private float _aspect;
    private RenderTarget? _drawsInto;
    private Matrix4x4? _view, _projection;

    /// <summary>The camera that is drawing, while one is.</summary>
    public static Camera? Current => Graphics.World.CurrentCamera;

    /// <summary>Raised after any camera has drawn.</summary>
    public static event Action<Camera>? Rendered
    {
        add => Graphics.World.CameraRendered += value;
        remove => Graphics.World.CameraRendered -= value;
    }

    /// <summary>Cameras with a lower order draw first.</summary>
    [Authored]
    public int Order
    {
        get;
        set
        {
            field = value;
            if (IsRunning) TakePlace();
        }
    }

    /// <summary>A bit for each layer that it sees.</summary>
    [Authored] public uint CullingMask { get; set; } = ~0u;

    /// <summary>Farthest distance at which each layer is drawn; 0 stands for <see cref="Far"/>.</summary>
    [Authored(Optional = true)] public float[]? LayerCullDistances { get; set; }

    [Authored] public float Near { get; set; } = .1f;
    [Authored] public float Far { get; set; } = 1000;

    /// <summary>Vertical, in degrees.</summary>
    [Authored] public float FieldOfView { get; set; } = 60;

    /// <summary>The point in the picture that lies straight ahead, as a share from the lower left.</summary>
    [Authored] public Vector2 Center { get; set; } = new(.5f, .5f);
    [Authored] public bool Orthographic { get; set; }

    /// <summary>Half the height of an orthographic picture, in metres.</summary>
    [Authored] public float OrthographicSize { get; set; } = 5;

    [Authored] public CameraClear Clear { get; set; }
    [Authored] public Color Background { get; set; } = Color.Black;

    /// <summary>If set, replaces the shader of every material that the camera draws.</summary>
    [Authored(Optional = true)] public Shader? ReplacementShader { get; set; }

    /// <summary>Null for the screen.</summary>
    [Authored(Optional = true)] public RenderTarget? Target { get; set; }

    /// <summary>The target of the current drawing, or else <see cref="Target"/>; null for the screen.</summary>
    public RenderTarget? ActiveTarget => _drawsInto ?? Target;

    public (int Width, int Height) PixelSize => Target.Exists() ? (Target.Width, Target.Height) : Graphics.ScreenSize;

    /// <summary>Width by height; follows the target until it is set. 0 lets it follow again.</summary>
    [Authored]
    public float Aspect
    {
        get => _aspect > 0 ? _aspect : PixelSize.Width / (float)PixelSize.Height;
        set => _aspect = value;
    }

    /// <summary>The matrix from world to view space. One that was set stays until <see cref="ResetMatrices"/>.</summary>
    public Matrix4x4 View
    {
        get
        {
            if (_view is { } own) return own;
            Matrix4x4.Invert(Transform.LocalToWorld, out var toView);
            return toView * Matrix4x4.CreateScale(1, 1, -1);
        }
        set => _view = value;
    }

    /// <summary>The matrix from view to clip space. One that was set stays until <see cref="ResetMatrices"/>.</summary>
    public Matrix4x4 Projection
    {
        get => _projection ?? Project();
        set => _projection = value;
    }

    public void ResetMatrices() => _view = _projection = null;

    public bool Sees(int layer) => (CullingMask >> layer & 1) != 0;

    /// <summary>Returns a position from 0 to 1, from the lower left. z is the distance ahead, negative behind the camera.</summary>
    public Vector3 WorldToViewport(Vector3 point)
    {
        var view = Vector3.Transform(point, View);
        var clip = Vector4.Transform(view, Projection);
        return new(clip.X / clip.W * .5f + .5f, clip.Y / clip.W * .5f + .5f, -view.Z);
    }

    /// <summary>Returns a position in pixels from the lower left; z is the distance ahead.</summary>
    public Vector3 WorldToScreen(Vector3 point)
    {
        var (width, height) = PixelSize;
        return WorldToViewport(point) * new Vector3(width, height, 1);
    }

    /// <summary>Draws at once, to its target or to a given one. Also works while another camera draws.</summary>
    public void Render(RenderTarget? target = null)
    {
        var world = Graphics.World;
        var (outer, outerTarget) = (world.CurrentCamera, world.Target);
        world.CurrentCamera = this;
        if (!world.RecordedCameras.Contains(this)) world.RecordedCameras.Add(this);
        _drawsInto = target;
        var frustum = new Frustum(View, Projection);
        world.NotifyRenderers(this, frustum);

        Graphics.Target = ActiveTarget;
        if (Clear == CameraClear.Color) Graphics.Clear(Background);
        else if (Clear == CameraClear.Depth) Graphics.ClearDepth();
        Publish(frustum.Eye);
        world.Draw(this, frustum);

        Graphics.Target = outerTarget;
        Handlers.Raise(world.CameraRendered, this);
        _drawsInto = null;
        world.CurrentCamera = outer;
    }

    protected internal override void OnEnable() => TakePlace();
    protected internal override void OnDisable() => Graphics.World.Cameras.Remove(this);

    private void TakePlace()
    {
        var cameras = Graphics.World.Cameras;
        cameras.Remove(this);
        var place = cameras.FindIndex(other => other.Order > Order);
        cameras.Insert(place < 0 ? cameras.Count : place, this);
    }

    private void Publish(Vector3 eye)
    {
        var (width, height) = ActiveTarget is { } target ? (target.Width, target.Height) : Graphics.ScreenSize;
        var view = View;
        var projection = Projection;
        Graphics.Globals.Set(ViewId, view);
        var toClip = view * projection;
        Matrix4x4.Invert(toClip, out var toWorld);
        Graphics.Globals.Set(ViewProjectionId, toClip);
        Graphics.Globals.Set(ClipToWorldId, toWorld);
        Graphics.Globals.Set(EyeId, eye);
        Graphics.Globals.Set(TargetSizeId, new Vector4(width, height, 1f / width, 1f / height));
        Graphics.Globals.Set(PixelId, 2 / (MathF.Abs(projection.M22) * height));
    }

    private Matrix4x4 Project()
    {
        var depth = Far - Near;
        if (Orthographic)
            return new(1 / (OrthographicSize * Aspect), 0, 0, 0, 0, 1 / OrthographicSize, 0, 0,
                0, 0, -2 / depth, 0, 0, 0, -(Far + Near) / depth, 1);
        var scale = 1 / MathF.Tan(Maths.ToRadians(FieldOfView) / 2);
        return new(scale / Aspect, 0, 0, 0, 0, scale, 0, 0,
            1 - 2 * Center.X, 1 - 2 * Center.Y, -(Far + Near) / depth, -1, 0, 0, -2 * Far * Near / depth, 0);
    }
}
