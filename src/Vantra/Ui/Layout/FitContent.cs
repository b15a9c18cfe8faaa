namespace Vantra.Ui;

/// <summary>Sets the size of its object to what its text, row, column or grid needs.</summary>
public sealed class FitContent : UiComponent, ILayoutController
{
    [Authored] public bool Width { get; set => SetLayout(ref field, value); }
    [Authored] public bool Height { get; set => SetLayout(ref field, value); } = true;

    int ILayoutController.LayoutOrder => 0;

    void ILayoutController.Arrange()
    {
        if (Width) Rect.SizeByLayout(Layouts.ContentWidth(Object), null);
        if (Height) Rect.SizeByLayout(null, Layouts.ContentHeight(Object, Rect.Size.X));
    }

    protected internal override void OnEnable()
    {
        Rect.LayoutControllers++;
        MarkLayout();
    }

    protected internal override void OnDisable() => Rect.LayoutControllers--;
}
