using System.Numerics;
using SkiaSharp;
using Vantra.Ui;

namespace Vantra;

/// <summary>
/// Place of an interface object: a rectangle between two anchors of its parent, in canvas units, y up.
/// <see cref="Place"/> makes the usual ones.
/// </summary>
public sealed class RectTransform : Transform
{
    private Vector2 _anchorMin = new(.5f), _anchorMax = new(.5f), _pivot = new(.5f), _position, _sizeDelta;
    private bool _needsLayout = true, _hasMarkBelow;

    /// <summary>Where the lower left corner is anchored, as a share of the parent's size.</summary>
    [Authored] public Vector2 AnchorMin { get => _anchorMin; set => Change(ref _anchorMin, value); }
    /// <summary>Where the upper right corner is anchored, as a share of the parent's size.</summary>
    [Authored] public Vector2 AnchorMax { get => _anchorMax; set => Change(ref _anchorMax, value); }

    /// <summary>The point by which the rectangle is placed, rotated and scaled, as a share of its own size.</summary>
    [Authored] public Vector2 Pivot { get => _pivot; set => Change(ref _pivot, value); }

    /// <summary>The pivot's distance from its reference point between the anchors.</summary>
    [Authored]
    public Vector2 AnchoredPosition
    {
        get => _position;
        set
        {
            if (_position == value) return;
            _position = value;
            Invalidate();
            MarkPaint(); // sizes stay, so a list that scrolls is not laid out again
        }
    }

    /// <summary>
    /// Size in addition to the distance between the anchors; the whole size where they coincide. Rows and columns keep a size
    /// that was set, and compute the others from the content.
    /// </summary>
    public Vector2 SizeDelta
    {
        get => _sizeDelta;
        set => ExplicitSize = value;
    }

    /// <summary>The size that a template or code has set, as opposed to a layout.</summary>
    [Authored]
    internal Vector2 ExplicitSize
    {
        get;
        set
        {
            field = value;
            Change(ref _sizeDelta, value);
        }
    }

    /// <summary>Distance of the lower left corner from its anchor.</summary>
    public Vector2 OffsetMin
    {
        get => AnchoredPosition - SizeDelta * Pivot;
        set => SetOffsets(value, OffsetMax);
    }

    /// <summary>Distance of the upper right corner from its anchor.</summary>
    public Vector2 OffsetMax
    {
        get => AnchoredPosition + SizeDelta * (Vector2.One - Pivot);
        set => SetOffsets(OffsetMin, value);
    }

    /// <summary>The resulting width and height.</summary>
    public Vector2 Size => ParentSize * (AnchorMax - AnchorMin) + SizeDelta;

    /// <summary>The rectangle in its own space, whose origin is the pivot.</summary>
    public Area Area => new(-Pivot * Size, Size);

    /// <summary>Measured from the parent's pivot.</summary>
    public override Vector3 LocalPosition
    {
        get => new(AnchorPoint + _position, base.LocalPosition.Z);
        set
        {
            AnchoredPosition = new Vector2(value.X, value.Y) - AnchorPoint;
            if (value.Z != base.LocalPosition.Z) base.LocalPosition = value;
        }
    }

    /// <summary>Number of components on the object that lay out its children or the object itself.</summary>
    internal int LayoutControllers { get; set; }

    /// <summary>The layer whose root is this rectangle, if any.</summary>
    internal ScreenLayer? Layer { get; set; }

    private RectTransform? ParentRect => Parent as RectTransform;
    private Vector2 ParentSize => ParentRect?.Size ?? Vector2.Zero;

    private Vector2 AnchorPoint => ParentRect is { } parent
        ? parent.Size * (AnchorMin + (AnchorMax - AnchorMin) * Pivot - parent.Pivot)
        : Vector2.Zero;

    /// <summary>Sets the width (0) or height (1) and keeps the anchors.</summary>
    public void SetSize(int axis, float size)
    {
        var delta = SizeDelta;
        delta[axis] = size - ParentSize[axis] * (AnchorMax[axis] - AnchorMin[axis]);
        SizeDelta = delta;
    }

    /// <summary>Writes the world positions of the lower left, upper left, upper right and lower right corners.</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        var (matrix, area) = (LocalToWorld, Area);
        corners[0] = Vector3.Transform(new(area.Min, 0), matrix);
        corners[1] = Vector3.Transform(new(area.X, area.Max.Y, 0), matrix);
        corners[2] = Vector3.Transform(new(area.Max, 0), matrix);
        corners[3] = Vector3.Transform(new(area.Max.X, area.Y, 0), matrix);
    }

    /// <summary>Lays out the content immediately; sizes and corners are valid afterwards.</summary>
    public void LayOutNow()
    {
        MarkLayout();
        LayoutRoot().LayOut(force: false);
    }

    /// <summary>Marks this branch to be laid out again in the layout stage.</summary>
    internal void MarkLayout()
    {
        var top = LayoutRoot();
        top._needsLayout = true;
        for (var above = top.ParentRect; above is { _hasMarkBelow: false }; above = above.ParentRect)
            above._hasMarkBelow = true;
        MarkPaint();
    }

    /// <summary>Marks the layer that shows this rectangle to be drawn again.</summary>
    internal void MarkPaint()
    {
        UserInterface.Changes++;
        for (var rect = this; rect != null; rect = rect.ParentRect)
        {
            if (rect.Layer is not { } layer) continue;
            layer.NeedsPaint = true;
            return;
        }
    }

    internal void LayOut(bool force)
    {
        force |= _needsLayout;
        if (!force && !_hasMarkBelow) return;
        (_needsLayout, _hasMarkBelow) = (false, false);
        if (force && LayoutControllers > 0) Layouts.Run(Object);
        for (var i = 0; i < Children.Count; i++)
            if (Children[i] is RectTransform child && child.Object.ActiveSelf) child.LayOut(force);
    }

    /// <summary>Sets the place that a layout found: the distance from the parent's upper left corner, y down.</summary>
    internal void PlaceByLayout(float left, float top, float width, float height)
    {
        _anchorMin = _anchorMax = new(0, 1);
        _sizeDelta = new(width, height);
        _position = new(left + width * Pivot.X, -top - height * (1 - Pivot.Y));
        Invalidate();
    }

    /// <summary>Sets the size that the content needs. An axis without a value stays as it is.</summary>
    internal void SizeByLayout(float? width, float? height)
    {
        var share = ParentSize * (_anchorMax - _anchorMin);
        var size = new Vector2(width - share.X ?? _sizeDelta.X, height - share.Y ?? _sizeDelta.Y);
        // A centred pivot is meant for rotation, so the anchored side of the rectangle stays in place.
        for (var axis = 0; axis < 2; axis++)
            if (_pivot[axis] == .5f && _anchorMin[axis] == _anchorMax[axis])
                _position[axis] += (_pivot[axis] - _anchorMin[axis]) * (size[axis] - _sizeDelta[axis]);
        _sizeDelta = size;
        Invalidate();
    }

    /// <summary>Returns the rectangle in canvas units from the upper left corner of the canvas, y down.</summary>
    internal SKRect GetBox(SKRect parent)
    {
        var size = new Vector2(parent.Width, parent.Height);
        var min = size * AnchorMin + OffsetMin;
        var max = size * AnchorMax + OffsetMax;
        return new(parent.Left + min.X, parent.Bottom - max.Y, parent.Left + max.X, parent.Bottom - min.Y);
    }

    /// <summary>Whether it is rotated or scaled; most are not.</summary>
    internal bool IsRotatedOrScaled => LocalRotation != Quaternion.Identity || LocalScale != Vector3.One;

    /// <summary>Returns the rotation and scale about the pivot, for points on the canvas with y down.</summary>
    internal SKMatrix GetMatrix(SKRect box)
    {
        var turn = Matrix4x4.CreateScale(LocalScale) * Matrix4x4.CreateFromQuaternion(LocalRotation);
        var (x, y) = (box.Left + box.Width * _pivot.X, box.Bottom - box.Height * _pivot.Y);
        return new(
            turn.M11, -turn.M21, x - turn.M11 * x + turn.M21 * y,
            -turn.M12, turn.M22, y + turn.M12 * x - turn.M22 * y,
            0, 0, 1);
    }

    /// <summary>Returns the matrix from the rectangle's own upper left corner to the canvas, including its rotation and scale.</summary>
    internal SKMatrix GetPose(SKRect parent)
    {
        var box = GetBox(parent);
        return GetMatrix(box).PreConcat(SKMatrix.CreateTranslation(box.Left, box.Top));
    }

    protected override Vector3 Origin => LocalPosition;
    protected override void OnPosed() => MarkPaint();
    protected internal override void OnChildrenChanged() => MarkLayout();

    /// <summary>The highest rectangle whose layout depends on this one's size.</summary>
    private RectTransform LayoutRoot()
    {
        var top = this;
        while (top.ParentRect is { LayoutControllers: > 0 } parent) top = parent;
        return top;
    }

    private void SetOffsets(Vector2 min, Vector2 max)
    {
        SizeDelta = max - min;
        AnchoredPosition = min + SizeDelta * Pivot;
    }

    private void Change(ref Vector2 field, Vector2 value)
    {
        if (field == value) return;
        field = value;
        Invalidate();
        MarkLayout();
    }
}
