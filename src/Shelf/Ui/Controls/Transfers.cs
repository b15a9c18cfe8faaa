using System.Numerics;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

// Components that keep one element like another. They act after all updates and animations of the frame.

/// <summary>Lays a graphic that hangs elsewhere over this element, and shows it only as long as this one is there.</summary>
public sealed class GraphicAnchor : UiComponent
{
    [Authored] public required Graphic Graphic { get; set; }
    [Authored] public bool ApplyColor { get; set; } = true;
    [Authored] public Color Color { get; set; } = Color.White;

    /// <summary>The graphic is there as long as this element is.</summary>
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

/// <summary>Takes over what another graphic shows.</summary>
public sealed class GraphicTransfer : UiComponent
{
    [Authored] public required Graphic Graphic { get; set; }
    [Authored] public bool GrabColor { get; set; }

    /// <summary>Without it the colour is opaque.</summary>
    [Authored] public bool GrabAlphaChannel { get; set; }
    [Authored] public bool GrabImage { get; set; }

    /// <summary>The other way round: the graphic goes where this element is, and is there only as long as this one.</summary>
    [Authored] public bool GrabTransform { get; set; }
    [Authored(Optional = true)] public RectTransform? Source { get; set; }

    /// <summary>The other way round: the graphic gets this colour.</summary>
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

/// <summary>As large as another element.</summary>
public sealed class SizeTransfer : UiComponent
{
    [Authored] public required RectTransform Source { get; set; }

    protected override void LateUpdate()
    {
        for (var axis = 0; axis < 2; axis++)
            if (Rect.Size[axis] != Source.Size[axis]) Rect.SetSize(axis, Source.Size[axis]);
    }
}

/// <summary>Gives its own image's colour to others.</summary>
public sealed class ColorSwatch : UiComponent
{
    [Authored] public List<Graphic> Targets { get; } = [];

    protected override void LateUpdate()
    {
        var color = Get<Image>()!.Color;
        foreach (var target in Targets) target.Color = color;
    }
}

/// <summary>Half of the time two images swap their colours when they appear.</summary>
public sealed class FlipColors : UiComponent
{
    [Authored] public required Image First { get; set; }
    [Authored] public required Image Second { get; set; }

    protected override void OnEnable()
    {
        if (Chance.Shared.Below(2) == 1) (First.Color, Second.Color) = (Second.Color, First.Color);
    }
}

file static class Placing
{
    /// <summary>The same place, size and turn on the screen, under a parent of any scale.</summary>
    public static void CopyPlaceTo(this RectTransform source, RectTransform target)
    {
        var scale = target.Parent?.LossyScale ?? Vector3.One;
        if (scale.X == 0 || scale.Y == 0 || scale.Z == 0) return; // shrunk to nothing: nobody sees it
        target.AnchorMin = target.AnchorMax = new(.5f);
        target.Pivot = source.Pivot;
        if (target.SizeDelta != source.Size) target.SizeDelta = source.Size;
        target.SetPose(source.Position, source.Rotation);
        target.LocalScale = source.LossyScale / scale;
    }
}
