namespace Vantra.Ui;

/// <summary>Layout settings of an object in a row, column or grid.</summary>
public sealed class LayoutElement : UiComponent
{
    [Authored] public float MinWidth { get; set => SetLayout(ref field, value); }
    [Authored] public float MinHeight { get; set => SetLayout(ref field, value); }

    /// <summary>Its share of the free space along the row or column.</summary>
    [Authored] public float Grows { get; set => SetLayout(ref field, value); }

    /// <summary>Whether the object stays where it is. When this is switched off, the next layout places it again.</summary>
    [Authored] public bool IgnoresLayout { get; set => SetLayout(ref field, value); }

    protected internal override void OnEnable() => MarkLayout();
    protected internal override void OnDisable() => MarkLayout();
}
