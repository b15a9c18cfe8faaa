
namespace Vantra.Ui;

/// <summary>Content with a preferred size.</summary>
public interface IHasContentSize
{
    float ContentWidth { get; }

    /// <param name="width">The available width, at which texts wrap.</param>
    float ContentHeight(float width);
}

/// <summary>Content whose first line can be aligned with that of others; see <see cref="Row.SharesBaseline"/>.</summary>
public interface IHasBaseline
{
    /// <summary>Returns the distance from the top of a box of this size down to the baseline.</summary>
    float BaselineIn(float width, float height);
}

/// <summary>A component that sizes its own object or places the children.</summary>
internal interface ILayoutController
{
    /// <summary>Lower ones run first: components that size their object, then those that place children.</summary>
    int LayoutOrder { get; }

    void Arrange();
}

/// <summary>Computes the sizes of objects in a layout.</summary>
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

    /// <summary>Returns the width that was set, or else what the content needs.</summary>
    public static float WidthOf(RectTransform rect)
    {
        var element = rect.Get<LayoutElement>();
        var width = rect.ExplicitSize.X > 0 ? rect.ExplicitSize.X : ContentWidth(rect.Object);
        return MathF.Max(width, element?.MinWidth ?? 0);
    }

    public static float HeightOf(RectTransform rect, float width)
    {
        var element = rect.Get<LayoutElement>();
        var height = rect.ExplicitSize.Y > 0 ? rect.ExplicitSize.Y : ContentHeight(rect.Object, width);
        return MathF.Max(height, element?.MinHeight ?? 0);
    }

    /// <summary>Returns null for objects without a text, such as an icon or a bar.</summary>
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
