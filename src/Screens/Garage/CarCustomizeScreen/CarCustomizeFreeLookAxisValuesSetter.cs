namespace QVX.UI;

/// <summary>Turns the camera to the part that is being changed.</summary>
public sealed class CarCustomizeFreeLookAxisValuesSetter : FreeLookAxisValuesSetter
{
    private string _view = "";

    public void Repaint(CarCustomizeScreenModel model)
    {
        var view = $"{(model.CurrentBodyKitGroup is { } group ? group : model.CustomizePart)}";
        if (_view == view) return;
        _view = view;
        Activate(view);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (_view.Length > 0) Activate(_view);
    }
}
