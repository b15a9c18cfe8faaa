namespace Vantra.Ui;

/// <summary>Clips what lies below the object to its rectangle.</summary>
public sealed class Mask : UiComponent
{
    [Authored] public float Radius { get; set => SetPaint(ref field, value); }

    /// <summary>How far glows and slanted corners may extend beyond it, except at sides where a <see cref="ScrollView"/> hides more content.</summary>
    [Authored] public float Room { get; set => SetPaint(ref field, value); }

    /// <summary>Length over which the content of a <see cref="ScrollView"/> fades out where there is more of it.</summary>
    [Authored] public float FadeLength { get; set => SetPaint(ref field, value); }

    protected internal override void OnEnable() => MarkPaint();
    protected internal override void OnDisable() => MarkPaint();
}
