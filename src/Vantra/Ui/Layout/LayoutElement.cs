namespace Vantra.Ui;

/// <summary>What an object asks of the row, column or grid that it stands in.</summary>
public sealed class LayoutElement : UiComponent
{
    [Authored] public float MinWidth { get; set => SetLayout(ref field, value); }
    [Authored] public float MinHeight { get; set => SetLayout(ref field, value); }

    /// <summary>Its share of the room that the others leave free along the row or column.</summary>
    [Authored] public float Grows { get; set => SetLayout(ref field, value); }

    /// <summary>On, the object stays where it is; switched back, the next layout places it again.</summary>
    [Authored] public bool IgnoresLayout { get; set => SetLayout(ref field, value); }

    protected internal override void OnEnable() => MarkLayout();
    protected internal override void OnDisable() => MarkLayout();
}
