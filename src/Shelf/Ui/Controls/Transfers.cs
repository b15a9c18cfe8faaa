using System.Numerics;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

// Components that copy properties between elements, after all updates and animations of the frame.

/// <summary>Places a graphic from elsewhere in the hierarchy over this element, and shows it only while this element is active.</summary>
public sealed class GraphicAnchor : UiComponent
{
    [Authored] public required Graphic Graphic { get; set; }
    [Authored] public bool ApplyColor { get; set; } = true;
    [Authored] public Color Color { get; set; } = Color.White;

    /// <summary>Shows the graphic only if this element is active.</summary>
    public void SyncActive() => Graphic.SetActiveSafety(Object.ActiveInHierarchy);

    protected override void OnEnable()
    {
        Graphic.Object.SetActive(true);
        if (ApplyColor) Graphic.Color = Color;
    }

    protected override void OnDisable() => Graphic.SetActiveSafety(false);

    protected override void LateUpdate()
    {
        if (!Graphic.Exists()) return;
        Rect.CopyPlaceTo(Graphic.Rect);
        if (ApplyColor) Graphic.Color = Color;
    }
}

/// <summary>Copies properties of another graphic.</summary>
public sealed class GraphicTransfer : UiComponent
{
    [Authored] public required Graphic Graphic { get; set; }
    [Authored] public bool GrabColor { get; set; }

    /// <summary>Whether to copy the colour's opacity, too; otherwise it is opaque.</summary>
    [Authored] public bool GrabAlphaChannel { get; set; }
    [Authored] public bool GrabImage { get; set; }

    /// <summary>Reverses the direction: places the graphic at <see cref="Source"/>, and shows it only while this element is active.</summary>
    [Authored] public bool GrabTransform { get; set; }
    [Authored(Optional = true)] public RectTransform? Source { get; set; }

    /// <summary>Reverses the direction: sets the graphic to <see cref="Color"/>.</summary>
    [Authored] public bool ReplaceColor { get; set; }
    [Authored] public Color Color { get; set; } = Color.White;

    /// <inheritdoc cref="GraphicAnchor.SyncActive"/>
    public void SyncActive() => Graphic.SetActiveSafety(Object.ActiveInHierarchy);

    protected override void OnEnable()
    {
        if (GrabTransform) Graphic.SetActiveSafety(true);
    }

    protected override void OnDisable()
    {
        if (GrabTransform) Graphic.SetActiveSafety(false);
    }

    protected override void LateUpdate()
    {
        if (!Graphic.Exists()) return;
        if (GrabTransform) Source?.CopyPlaceTo(Graphic.Rect);
        if (ReplaceColor) Graphic.Color = Color;
        if (GrabColor && Get<Graphic>() is { } own) own.Color = GrabAlphaChannel ? Graphic.Color : Graphic.Color.WithAlpha(1);
        if (GrabImage && Get<Image>() is { } image && Graphic.Get<Image>() is { } source) image.Sprite = source.Sprite;
    }
}

/// <summary>Copies the size of another element.</summary>
public sealed class SizeTransfer : UiComponent
{
    [Authored] public required RectTransform Source { get; set; }

    protected override void LateUpdate()
    {
        for (var axis = 0; axis < 2; axis++)
            if (Rect.Size[axis] != Source.Size[axis]) Rect.SetSize(axis, Source.Size[axis]);
    }
}

/// <summary>Copies the colour of its own image to other graphics.</summary>
public sealed class ColorSwatch : UiComponent
{
    [Authored] public List<Graphic> Targets { get; } = [];

    protected override void LateUpdate()
    {
        var color = Get<Image>()!.Color;
        foreach (var target in Targets) target.Color = color;
    }
}

/// <summary>Swaps the colours of two images with a probability of one half whenever they appear.</summary>
public sealed class FlipColors : UiComponent
{
    [Authored] public required Image First { get; set; }
    [Authored] public required Image Second { get; set; }

    protected override void OnEnable()
    {
        if (VisualRandom.Shared.Below(2) == 1) (First.Color, Second.Color) = (Second.Color, First.Color);
    }
}

file static class Placing
{
    /// <summary>Copies position, size and rotation on the screen, whatever the scale of the target's parent.</summary>
    public static void CopyPlaceTo(this RectTransform source, RectTransform target)
    {
        var scale = target.Parent?.LossyScale ?? Vector3.One;
        if (scale.X == 0 || scale.Y == 0 || scale.Z == 0) return; // the parent is scaled to zero, so the target is invisible
        target.AnchorMin = target.AnchorMax = new(.5f);
        target.Pivot = source.Pivot;
        if (target.SizeDelta != source.Size) target.SizeDelta = source.Size;
        target.SetPose(source.Position, source.Rotation);
        target.LocalScale = source.LossyScale / scale;
    }
}
