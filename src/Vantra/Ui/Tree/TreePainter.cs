using SkiaSharp;

namespace Vantra.Ui;

/// <summary>Draws canvases: parents below their children, children in their order.</summary>
internal sealed class TreePainter
{
    private readonly Painter _painter = new();
    private readonly SKPaint _layerPaint = new();
    private readonly SKRoundRect _corners = new();
    private readonly FadingEdges _softEnds = new();
    private readonly SKPictureRecorder _recorder = new();
    private readonly List<Texture> _textures = [];
    private SKSizeI _pixels;
    private uint _layers;

    /// <summary>Called with the result of each text. While it is set, cached pictures are not used.</summary>
    public Action<DrawnText, Graphic>? Measured { get; set; }

    public void Draw(Canvas canvas, SKCanvas target, GRContext? context, uint layers = ~0u)
    {
        _layers = layers;
        _pixels = new((int)canvas.PixelSize.X, (int)canvas.PixelSize.Y);
        _painter.Begin(target, canvas.Scale, context);
        DrawContent(canvas.Rect, canvas.Box);
    }

    private void Draw(RectTransform rect, SKRect parent)
    {
        if (rect.Layer is { } screen && (_layers >> screen.Object.Layer & 1) == 0) return;
        var box = rect.GetBox(parent);
        if (rect.Layer is { IsLive: true }) UserInterface.Changes++; // requests the next frame as well
        if (rect.Layer is { IsLive: false } layer && Measured is null) DrawCached(layer, box);
        else DrawContent(rect, box);
    }

    /// <summary>Draws the screen's cached picture, and first updates it if something in the screen has changed.</summary>
    private void DrawCached(ScreenLayer layer, SKRect box)
    {
        var opacity = _painter.Opacity * (layer.Get<UiGroup>()?.Opacity ?? 1);
        if (opacity <= 0) return;
        var picture = layer.GetPicture(_pixels, _painter.Context);
        var target = _painter.Canvas;
        if (layer.NeedsPaint)
        {
            // Reset first, so that an animated control can request the next frame while it is drawn.
            layer.NeedsPaint = false;
            picture.Canvas.Clear(SKColors.Transparent);
            var outside = _painter.State;
            _painter.Begin(picture.Canvas, _painter.Scale, _painter.Context);
            DrawContent(layer.Rect, box, isLayerRoot: true);
            _painter.Continue(target, outside);
        }
        _layerPaint.Color = SKColors.White.WithAlpha((byte)(opacity * 255 + .5f));
        target.Save();
        target.ResetMatrix();
        target.DrawSurface(picture, 0, 0, new SKSamplingOptions(SKFilterMode.Nearest), _layerPaint);
        target.Restore();
    }

    private void DrawContent(RectTransform rect, SKRect box, bool isLayerRoot = false)
    {
        var state = _painter.State;
        var saves = _painter.Canvas.SaveCount;
        if (rect.IsRotatedOrScaled)
        {
            _painter.Canvas.Save();
            _painter.Canvas.Concat(rect.GetMatrix(box));
            _painter.Snaps = false;
        }

        var components = rect.Object.Components;
        Mask? mask = null;
        Panel? frame = null;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is UiGroup { Enabled: true } group) Apply(group, box, isLayerRoot);
            else if (components[i] is Mask { Enabled: true } found) mask = found;
            else if (components[i] is Panel { Enabled: true, ClipsContent: true } panel) frame = panel;
            else if (components[i] is Control { Enabled: true, PressedScale: < 1 } control) Shrink(control, box);
        }
        if (_painter.Opacity > 0)
        {
            if (_painter.IsVisible(box))
                for (var i = 0; i < components.Count; i++)
                    if (components[i] is Graphic { Enabled: true } graphic) Draw(graphic, box);
            if (frame != null) Clip(box, frame.Role.Radius);
            var hidden = mask is null ? default : rect.Object.Get<ScrollView>()?.HiddenAtSides ?? default;
            if (mask != null) Clip(mask, box, hidden);
            if (!isLayerRoot) DrawChildren(rect, box);
            else if (rect.Layer!.IsFrozen) DrawFrozen(rect.Layer, box);
            else DrawParts(rect.Layer, box);
            if (mask is { FadeLength: > 0 }) _softEnds.Draw(_painter.Canvas, box, hidden, mask.FadeLength);
        }

        _painter.Canvas.RestoreToCount(saves);
        _painter.State = state;
    }

    private void DrawChildren(RectTransform rect, SKRect box)
    {
        var children = rect.Children;
        for (var i = 0; i < children.Count; i++)
            if (children[i] is RectTransform child && child.Object.ActiveSelf) Draw(child, box);
    }

    /// <summary>Draws the children of a screen's root, and keeps recordings of them for the time when the screen is frozen.</summary>
    private void DrawParts(ScreenLayer screen, SKRect box)
    {
        screen.DropParts();
        _painter.Textures = _textures;
        var (target, state, children) = (_painter.Canvas, _painter.State, screen.Rect.Children);
        for (var i = 0; i < children.Count; i++)
        {
            if (children[i] is not RectTransform part || !part.Object.ActiveSelf || GetOpacity(part) is var opacity && opacity <= 0) continue;
            _painter.Continue(_recorder.BeginRecording(box, useRTree: true), state);
            Draw(part, box);
            var picture = _recorder.EndRecording();
            target.DrawPicture(picture);
            screen.Parts.Add(new(part, picture, part.GetPose(box), opacity, [.. _textures]));
            _textures.Clear();
        }
        _painter.Textures = null;
        _painter.Continue(target, state);
    }

    /// <summary>Draws the recorded parts with their current positions and opacities.</summary>
    private void DrawFrozen(ScreenLayer screen, SKRect box)
    {
        foreach (var part in screen.Parts)
        {
            var opacity = MathF.Min(GetOpacity(part.Rect) / part.Opacity, 1);
            if (opacity <= 0 || !part.Pose.TryInvert(out var back) || !Array.TrueForAll(part.Textures, static texture => texture.Exists())) continue;
            var movement = part.Rect.GetPose(box).PreConcat(back);
            _layerPaint.Color = SKColors.White.WithAlpha((byte)(opacity * 255 + .5f));
            _painter.Canvas.DrawPicture(part.Picture, in movement, opacity < 1 ? _layerPaint : null);
        }
    }

    private static float GetOpacity(RectTransform part) => part.Get<UiGroup>() is { Enabled: true } group ? group.Opacity : 1;

    private void Draw(Graphic graphic, SKRect box)
    {
        var state = _painter.State;
        var saves = _painter.Canvas.SaveCount;
        _painter.Measured = Measured is null ? null : MeasuredIn(graphic);
        try
        {
            graphic.Draw(_painter, box);
        }
        catch (Exception e)
        {
            // Disabled, since it would otherwise fail in every frame and fill the log.
            Log.Error(e, graphic);
            graphic.Enabled = false;
            _painter.Canvas.RestoreToCount(saves);
            _painter.State = state;
        }
    }

    private Action<DrawnText> MeasuredIn(Graphic graphic) => text => Measured!(text, graphic);

    private void Shrink(Control control, SKRect box)
    {
        var scale = control.ScaleNow(control.PressedScale);
        if (scale == 1) return;
        _painter.Canvas.Save();
        _painter.Canvas.Scale(scale, scale, box.MidX, box.MidY);
        _painter.Snaps = false;
    }

    private void Apply(UiGroup group, SKRect box, bool isLayerRoot)
    {
        _painter.IsEnabled &= group.IsInteractable;
        if (group.StaysBright)
        {
            _painter.Brighten();
            _painter.Ink = Style.Text;
        }
        if (isLayerRoot || group.Opacity >= 1) return; // the screen's picture fades as a whole
        if (group.FadesAsOne && group.Opacity > 0)
        {
            const float room = 140; // for the shadow of a popup
            box.Inflate(room, room);
            _layerPaint.Color = SKColors.White.WithAlpha((byte)(group.Opacity * 255 + .5f));
            _painter.Canvas.SaveLayer(box, _layerPaint);
        }
        else _painter.Opacity *= MathF.Max(group.Opacity, 0);
    }

    private void Clip(Mask mask, SKRect box, Padding hidden)
    {
        if (mask.Room > 0)
            box = new(
                box.Left - RoomBeside(hidden.Left), box.Top - RoomBeside(hidden.Top),
                box.Right + RoomBeside(hidden.Right), box.Bottom + RoomBeside(hidden.Bottom));
        Clip(box, mask.Room > 0 ? 0 : mask.Radius);
        if (mask.FadeLength > 0 && FadingEdges.AreSeen(hidden)) _painter.Canvas.SaveLayer(box, null);

        float RoomBeside(float beyond) => beyond > FadingEdges.LeastHidden ? 0 : mask.Room;
    }

    private void Clip(SKRect box, float radius)
    {
        box = _painter.Snap(box);
        _painter.Canvas.Save();
        if (radius > 0)
        {
            _corners.SetRect(box, radius, radius);
            _painter.Canvas.ClipRoundRect(_corners, antialias: true);
        }
        else _painter.Canvas.ClipRect(box);
    }
}
