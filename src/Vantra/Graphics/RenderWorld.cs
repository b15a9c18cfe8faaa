using System.Numerics;
using System.Runtime.InteropServices;

namespace Vantra;

/// <summary>A draw call for this frame that does not belong to a renderer.</summary>
internal readonly record struct FrameDraw(Mesh Mesh, Matrix4x4 Matrix, Material Material, int Layer, Camera? Camera);

/// <summary>All that one game can draw: its device, renderers and cameras, and the values that they share.</summary>
internal sealed class RenderWorld : IDisposable
{
    private static readonly PropertyId ObjectToWorld = "_ObjectToWorld";

    private readonly List<FrameDraw> _frameDraws = [];
    private bool _recordsDraws;
    private PictureHash _drawn;
    private readonly DrawList _list = new();
    private readonly SoftPass _soft;
    private bool _beginsPass;

    public RenderWorld()
    {
        _soft = new(this);
        GameLoop.Current.Register(FrameStage.Cameras, 0, Render);
        GameLoop.Current.Register(FrameStage.EndOfFrame, 100, EndFrame);
    }

    /// <summary>Null when nothing can be drawn; every call then does nothing.</summary>
    public GraphicsDevice? Device { get; private set; }

    public PropertySet Globals { get; } = new();
    public KeywordSet Keywords;

    /// <summary>The enabled renderers.</summary>
    public List<MeshRenderer> Renderers { get; } = [];
    /// <summary>The enabled cameras, in their order.</summary>
    public List<Camera> Cameras { get; } = [];

    /// <summary>All cameras that have drawn since <see cref="BeginRecording"/>, also by a direct call.</summary>
    public List<Camera> RecordedCameras { get; } = [];

    /// <summary>Whether this frame must be drawn; see <see cref="Graphics.RequestRedraw"/>.</summary>
    public bool IsRedrawRequested { get; set; }

    public Camera? CurrentCamera { get; set; }
    public Action<Camera>? CameraRendered { get; set; }

    public RenderTarget? Target { get; private set; }
    public bool IsDrawingSoft => _soft.IsActive;
    public int Passes { get; private set; }
    public int DrawCalls { get; set; }
    public long Triangles { get; set; }

    public void Attach(Silk.NET.OpenGL.GL? gl)
    {
        if (Device is { } old) old.IsLost = true;
        _soft.Release();
        Device = gl is null ? null : new(gl);
        Globals.Set("_Anisotropy", Device?.MostAnisotropy ?? 1);
        SetTargets(null, null);
        Device?.ResetState();
    }

    public void SetTargets(RenderTarget? first, RenderTarget? second)
    {
        Target = first;
        _beginsPass = true;
        Device?.SetTargets(first, second, Graphics.ScreenSize);
    }

    /// <summary>Starts to record what is drawn.</summary>
    /// <param name="recordsContent">Whether the content is recorded as well, and not only the cameras.</param>
    public void BeginRecording(bool recordsContent)
    {
        RecordedCameras.Clear();
        (_recordsDraws, _drawn) = (recordsContent, default);
    }

    /// <summary>Ends the recording, and returns a hash of everything that was drawn.</summary>
    public int EndRecording()
    {
        _recordsDraws = false;
        Globals.AddTo(ref _drawn);
        return _drawn.ToNumber();
    }

    public void Add(in FrameDraw draw) => _frameDraws.Add(draw);

    public void Draw(Mesh mesh, int subMesh, in Matrix4x4 matrix, Material material, int pass,
        PropertySet? values, InstanceBuffer? instances, bool mirrored)
    {
        if (_recordsDraws && mesh.Exists())
        {
            _drawn.Add(mesh);
            _drawn.AddNumbers(matrix);
            material.AddTo(ref _drawn);
            values?.AddTo(ref _drawn);
            instances?.AddTo(ref _drawn);
        }
        if (Device is not { } device || !mesh.Exists()) return;
        Globals.Set(ObjectToWorld, matrix);
        if (!material.Activate(device, this, pass, values, mirrored)) return;
        var triangles = mesh.CountTriangles(subMesh) * (instances?.Count ?? 1);
        device.Counter?.Begin();
        mesh.Draw(device, subMesh, instances);
        device.Counter?.End(material.Shader!, Target, triangles);
        if (_beginsPass) Passes++;
        _beginsPass = false;
        DrawCalls++;
        Triangles += triangles;
    }

    /// <summary>Notifies renderers before a camera's pass. Their handlers may draw with other cameras.</summary>
    public void NotifyRenderers(Camera camera, in Frustum frustum)
    {
        for (var i = 0; i < Renderers.Count; i++)
        {
            var renderer = Renderers[i];
            if (renderer.AsksBeforeRendering && frustum.Sees(camera, renderer)) renderer.AnnounceRendering(camera);
        }
    }

    public void Draw(Camera camera, in Frustum frustum)
    {
        _list.Clear();
        foreach (var renderer in Renderers)
            if (renderer.Mesh.Exists() && frustum.Sees(camera, renderer)) _list.Add(renderer, frustum.Eye);

        foreach (ref readonly var draw in CollectionsMarshal.AsSpan(_frameDraws))
            if ((draw.Camera is null || draw.Camera == camera) && camera.Sees(draw.Layer)) _list.Add(draw, frustum.Eye);
        // A draw call for one camera is removed after its next pass, since the camera may draw several times a frame.
        for (var i = _frameDraws.Count - 1; i >= 0; i--)
            if (_frameDraws[i].Camera == camera) _frameDraws.RemoveAt(i);

        var isSoft = false;
        foreach (ref readonly var item in _list.Sorted())
        {
            if (isSoft != item.Material.Shader is { IsSoft: true })
            {
                isSoft = !isSoft;
                if (isSoft && Device is { } device) _soft.Begin(device, _list.SoftCopies);
                else _soft.End();
            }
            var mirrored = item.Matrix.GetDeterminant() < 0 != frustum.IsMirrored;
            var shader = item.Material.Shader;
            if (camera.ReplacementShader is { } replacement) item.Material.Shader = replacement;
            for (var pass = 0; pass < (item.Material.Shader?.PassCount ?? 0); pass++)
                Draw(item.Mesh, item.SubMesh, item.Matrix, item.Material, pass, item.Values, item.Instances, mirrored);
            item.Material.Shader = shader;
        }
        _soft.End();
        _list.Clear();
    }

    private void Render()
    {
        for (var i = 0; i < Cameras.Count; i++) Cameras[i].Render();
    }

    private void EndFrame()
    {
        _frameDraws.Clear();
        Passes = 0;
        DrawCalls = 0;
        Triangles = 0;
    }

    public void Dispose() => Attach(null);
}
