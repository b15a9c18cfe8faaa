
namespace Vantra.Ui;

/// <summary>Content that knows how much room it wants.</summary>
public interface IHasContentSize
{
    float ContentWidth { get; }

    /// <param name="width">The room that there is across; a text wraps into it.</param>
    float ContentHeight(float width);
}

/// <summary>Content whose first line others can stand on; see <see cref="Row.SharesBaseline"/>.</summary>
public interface IHasBaseline
{
    /// <summary>From the top of a box of this size down to the baseline.</summary>
    float BaselineIn(float width, float height);
}

/// <summary>A component that sizes its own object or places the children.</summary>
internal interface ILayoutController
{
    /// <summary>Who sizes itself goes first.</summary>
    int LayoutOrder { get; }

    void Arrange();
}

/// <summary>How large an object of a layout becomes.</summary>
internal static class Layouts
{
    public static void Run(SceneObject target)
    {
        for (var order = 0; order < 2; order++)
            for (var i = 0; i < target.Components.Count; i++)
                if (target.Components[i] is ILayoutController controller and Component { Enabled: true } &&
                    controller.LayoutOrder == order)
                    controller.Arrange();
    }

    /// <summary>The size that was set, or else what the content asks for.</summary>
    public static float WidthOf(RectTransform rect)
    {
        var element = rect.Get<LayoutElement>();
        var width = rect.OwnSize.X > 0 ? rect.OwnSize.X : ContentWidth(rect.Object);
        return MathF.Max(width, element?.MinWidth ?? 0);
    }

    public static float HeightOf(RectTransform rect, float width)
    {
        var element = rect.Get<LayoutElement>();
        var height = rect.OwnSize.Y > 0 ? rect.OwnSize.Y : ContentHeight(rect.Object, width);
        return MathF.Max(height, element?.MinHeight ?? 0);
    }

    /// <summary>Null for what has no text of its own: an icon, a bar.</summary>
    public static float? BaselineOf(RectTransform rect, float width, float height)
    {
        var components = rect.Object.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is Component { Enabled: true } and IHasBaseline line) return line.BaselineIn(width, height);
        return null;
    }

    public static float ContentWidth(SceneObject target)
    {
        var width = 0f;
        for (var i = 0; i < target.Components.Count; i++)
            if (target.Components[i] is Component { Enabled: true } and IHasContentSize content)
                width = MathF.Max(width, content.ContentWidth);
        return width;
    }

    public static float ContentHeight(SceneObject target, float width)
    {
        var height = 0f;
        for (var i = 0; i < target.Components.Count; i++)
            if (target.Components[i] is Component { Enabled: true } and IHasContentSize content)
                height = MathF.Max(height, content.ContentHeight(width));
        return height;
    }
}
