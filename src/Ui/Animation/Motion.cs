using System.Numerics;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// All animations of the interface, as building blocks for states:
/// <code>Motion.State("Reward", Motion.Pop("card"), Motion.Fade("text", delay: .2f))</code>
/// A path is relative to the object with the <see cref="Planimator"/>. Objects that fade need a <see cref="UiGroup"/>.
/// </summary>
public static class Motion
{
    private const float DesignWidth = 1920;

    public const string Show = "Show", Hide = "Hide";

    private const float ShowSeconds = .32f, HideSeconds = .16f, PartDelay = .04f, Offset = 32;
    private const float VeilSeconds = .2f, PopupSeconds = .24f, PopupHideSeconds = .14f;

    public static ClipCurve[] Fade(string path, float delay = 0, float seconds = VeilSeconds) =>
        [new(path, Animated.Opacity, 0, 1, seconds, Ease.Out, delay)];

    /// <summary>Slides and fades in.</summary>
    /// <param name="from">Offset in canvas units: (-32, 0) slides in from the left, (0, -32) from below.</param>
    public static ClipCurve[] Slide(string path, Vector2 from, float delay = 0, Ease? ease = null)
    {
        var fade = Fade(path, delay, ShowSeconds);
        if (from.X != 0) return [.. fade, new(path, Animated.ShiftX, from.X, 0, ShowSeconds, ease ?? Ease.Out, delay)];
        return [.. fade, new(path, Animated.ShiftY, from.Y, 0, ShowSeconds, ease ?? Ease.Out, delay)];
    }

    /// <summary>Grows a little past its size and back, as popups do.</summary>
    public static ClipCurve[] Pop(string path, float delay = 0, float from = .94f, float seconds = PopupSeconds) =>
    [
        new(path, Animated.Opacity, 0, 1, seconds / 2, Ease.Out, delay),
        new(path, Animated.Scale, from, 1, seconds, Ease.Back, delay),
    ];

    /// <summary>A stronger <see cref="Pop"/> for a card that the player has won.</summary>
    public static ClipCurve[] Reward(string path, float delay = 0) => Pop(path, delay, .7f, .42f);

    /// <summary>Activates or deactivates an object without a transition.</summary>
    public static ClipCurve[] Active(string path, bool isActive, float delay = 0) =>
        [ClipCurve.Steps(path, Animated.Active, (delay, isActive ? 1 : 0))];

    /// <summary>Combines animations into a state that also plays while game time is paused.</summary>
    public static PlanimatorState State(string name, params ReadOnlySpan<ClipCurve[]> parts)
    {
        var curves = new List<ClipCurve>();
        foreach (var part in parts) curves.AddRange(part);
        return new() { Animation = new(name, [.. curves]), IgnoreTimeScale = true };
    }

    /// <summary>
    /// Creates the state "Show" from animations, and "Hide" as its reverse. On a screen, they must animate the root or its children, because what
    /// lies below them stands still while it closes.
    /// </summary>
    public static Planimator ShowAndHide(float hideSeconds, params ReadOnlySpan<ClipCurve[]> parts)
    {
        var show = State(Show, parts);
        return new() { States = { show, show.Reversed(Hide, hideSeconds) } };
    }

    /// <summary>
    /// Adds the standard animation to a finished screen: children that fill the screen fade, all others slide in from the
    /// nearest edge, one after another in the order of the template, with the main button last. Each play resets the children
    /// to their positions in the template, so code may only move objects below them.
    /// </summary>
    public static SceneObject Screen(SceneObject root)
    {
        var parts = new List<ClipCurve[]>();
        var delay = 0f;
        foreach (var child in root.Transform.Children.OfType<RectTransform>().OrderBy(IsMainButton))
        {
            Prepare(root, child);
            if (FillsParent(child))
            {
                parts.Add(Fade(child.Name));
                continue;
            }
            parts.Add(IsMainButton(child) ? Slide(child.Name, new(0, -Offset), delay, Ease.Back) : Slide(child.Name, NearestEdge(child) * Offset, delay));
            delay += PartDelay;
        }
        root.Add(ShowAndHide(HideSeconds, [.. parts]));
        return root;
    }

    /// <summary>Adds the standard animation to a finished popup: children that fill the screen fade, and the box pops up.</summary>
    public static SceneObject Popup(SceneObject root)
    {
        var parts = new List<ClipCurve[]>();
        foreach (var child in root.Transform.Children.OfType<RectTransform>())
        {
            Prepare(root, child);
            parts.Add(FillsParent(child) ? Fade(child.Name) : Pop(child.Name));
        }
        root.Add(ShowAndHide(PopupHideSeconds, [.. parts]));
        return root;
    }

    private static void Prepare(SceneObject root, RectTransform child)
    {
        if (root.Find(child.Name) != child.Object)
            throw new InvalidOperationException($"{root.Name} has two parts with the name \"{child.Name}\"; clips find parts by name.");
        child.Object.GetOrAdd<UiGroup>();
    }

    private static bool IsMainButton(RectTransform part) => part.Get<Button>()?.Role == Style.Primary;

    private static bool FillsParent(RectTransform part) => part.AnchorMin == Vector2.Zero && part.AnchorMax == Vector2.One;

    /// <summary>
    /// Returns the direction of the edge that a part is nearest to. Horizontally that is the edge of the design, which is centred in a wide
    /// window, and vertically that of the window. If both are equally near, the upper or lower edge wins, so that a row moves together.
    /// </summary>
    private static Vector2 NearestEdge(RectTransform part)
    {
        var (place, half) = (part.AnchoredPosition, part.SizeDelta / 2);
        var best = (Distance: float.PositiveInfinity, Side: -Vector2.UnitY);
        if (part.AnchorMin.Y == part.AnchorMax.Y && part.AnchorMin.Y != .5f) best = (MathF.Abs(place.Y) - half.Y, part.AnchorMin.Y == 0 ? -Vector2.UnitY : Vector2.UnitY);
        if (part.AnchorMin.X != part.AnchorMax.X) return best.Side;
        var (across, side) = part.AnchorMin.X == .5f ? (DesignWidth / 2 - MathF.Abs(place.X), MathF.Sign(place.X)) : (MathF.Abs(place.X), part.AnchorMin.X == 0 ? -1 : 1);
        return side != 0 && across - half.X < best.Distance ? new(side, 0) : best.Side;
    }
}
