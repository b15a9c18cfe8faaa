using System.Numerics;
using SkiaSharp;

namespace Vantra.Ui;

/// <summary>All canvases of a game: places them in the layout stage and draws them over everything else.</summary>
public sealed class Interface
{
    private readonly List<Canvas> _canvases = [];
    private readonly TreePainter _painter = new();

    private readonly PointerRouter _pointer;
    private readonly Navigation _navigation;

    public Interface()
    {
        _pointer = new(this);
        _navigation = new(this);
        GameLoop.Current.Register(FrameStage.Input, 10, TakeInput);
        GameLoop.Current.Register(FrameStage.Layout, 0, LayOut);
    }

    /// <summary>The one control that keys and gamepad act on.</summary>
    public Control? Selected { get; private set; }

    /// <summary>Whether the selected control is marked: after keys or gamepad, not after the pointer.</summary>
    internal bool ShowsFocus { get; private set; }

    /// <summary>Pixels that a press may move before it becomes a drag.</summary>
    public float DragThreshold { get => _pointer.DragThreshold; set => _pointer.DragThreshold = value; }

    /// <summary>In the order in which they are drawn.</summary>
    internal IReadOnlyList<Canvas> Canvases => _canvases;

    internal List<ScrollView> Scrolled { get; } = [];
    internal List<Hotkey> Hotkeys { get; } = [];

    /// <summary>The layers whose screens are drawn into the window; a screen counts to the layer of its root object.</summary>
    public uint CullingMask { get; set; } = uint.MaxValue;

    /// <summary>Of the window's surface; none for a game without one.</summary>
    internal GRContext? Context { get; set; }

    /// <summary>Draws all canvases. The picture below stays where they leave it free.</summary>
    public void Draw(SKCanvas target)
    {
        foreach (var canvas in _canvases) _painter.Draw(canvas, target, Context, CullingMask);
    }

    /// <summary>Draws the screens of some layers over what a render target of any size shows.</summary>
    public void DrawInto(RenderTarget target, uint layers)
    {
        const uint texture2D = 0x0DE1, rgba8 = 0x8058;
        if (Context is not { } context || Graphics.World.Device is not { } device) return;
        var texture = new GRGlTextureInfo(texture2D, target.HandleFor(device), rgba8);
        context.ResetContext();
        using (var place = new GRBackendTexture(target.Width, target.Height, false, texture))
        using (var surface = SKSurface.Create(context, place, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888))
        {
            foreach (var canvas in _canvases)
                _painter.Draw(canvas, surface.Canvas, context, layers, target.Height / canvas.PixelSize.Y);
            context.Flush();
        }
        Graphics.ForgetState();
    }

    public void Select(Control? control)
    {
        if (Selected == control) return;
        var before = Selected;
        Selected = control;
        if (before != null) before.IsSelected = false;
        if (control != null) control.IsSelected = true;
    }

    /// <summary>What lies under a pixel of the window, from the lower left.</summary>
    /// <param name="onlyActive">Off, canvases and screens that take no presses are tested as well.</param>
    public SceneObject? Find(Vector2 pixel, bool onlyActive = true) => HitTest.Find(_canvases, pixel, onlyActive).Object;

    internal void Add(Canvas canvas)
    {
        var index = _canvases.FindIndex(other => other.Order > canvas.Order);
        _canvases.Insert(index < 0 ? _canvases.Count : index, canvas);
        canvas.FitTo(Window.Size);
    }

    internal void Remove(Canvas canvas) => _canvases.Remove(canvas);

    private void TakeInput()
    {
        if (Selected is InputField) Input.TakeKeys();
        foreach (ref readonly var e in Input.Events) Take(e);
        _pointer.Refresh();
    }

    private void Take(in InputEvent e)
    {
        if (Selected is InputField field && IsForText(e.Kind) && field.Take(e)) return;
        if (IsTakenByHotkey(e)) return;
        if (_navigation.Take(e)) ShowsFocus = true;
        else if (e.Kind == InputKind.PointerDown) ShowsFocus = false;
        _pointer.Take(e);
    }

    private bool IsTakenByHotkey(in InputEvent e)
    {
        var isTaken = false;
        for (var i = Hotkeys.Count - 1; i >= 0; i--)
            if (i < Hotkeys.Count) isTaken |= Hotkeys[i].Take(e);
        return isTaken;
    }

    private static bool IsForText(InputKind kind) =>
        kind is InputKind.Text or InputKind.Composition or InputKind.KeyDown or InputKind.KeyUp;

    private void LayOut()
    {
        for (var i = 0; i < Scrolled.Count; i++) Scrolled[i].OnLayingOut();
        foreach (var canvas in _canvases)
        {
            canvas.FitTo(Window.Size);
            canvas.Rect.LayOut(force: false);
        }
        for (var i = 0; i < Scrolled.Count; i++) Scrolled[i].OnLaidOut();
    }
}
