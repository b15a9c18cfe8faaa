namespace Vantra.Ui;

/// <summary>A component of an interface object. It fills its parent unless the object has a place of its own.</summary>
public abstract class UiComponent : Component
{
    public RectTransform Rect => (RectTransform)Transform;

    protected internal override void OnAdded()
    {
        if (Transform is not RectTransform) Object.Add(Place.Fill());
    }

    /// <summary>To be called when the size that the content needs may have changed, and its appearance with it.</summary>
    protected void MarkLayout()
    {
        if (Object?.Transform is RectTransform rect) rect.MarkLayout();
    }

    /// <summary>To be called when only the appearance has changed.</summary>
    protected void MarkPaint()
    {
        if (Object?.Transform is RectTransform rect) rect.MarkPaint();
    }

    protected void SetLayout<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        MarkLayout();
    }

    protected void SetPaint<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        MarkPaint();
    }
}
