namespace Vantra.Ui;

/// <summary>Clips what lies below the object to its rectangle.</summary>
public sealed class Mask : UiComponent
{
    [Authored] public float Radius { get; set => SetPaint(ref field, value); }

    protected internal override void OnEnable() => MarkPaint();
    protected internal override void OnDisable() => MarkPaint();
}
