namespace Vantra.Ui;

/// <summary>Fades and switches off a branch as a whole.</summary>
public sealed class UiGroup : UiComponent
{
    [Authored]
    public float Opacity
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            // A screen's kept picture is drawn with its opacity; what is in the picture stays the same.
            if (Object?.Transform is RectTransform { Layer: null }) MarkPaint();
            else Interface.Changes++;
        }
    } = 1;

    /// <summary>Off, the controls below look disabled and cannot be used.</summary>
    [Authored] public bool IsInteractable { get; set => SetPaint(ref field, value); } = true;

    /// <summary>Off, the pointer passes through the whole branch.</summary>
    [Authored] public bool CatchesPointer { get; set; } = true;

    /// <summary>Arrows come here only where the rest of the page has nothing in their direction.</summary>
    [Authored] public bool IsAside { get; set; }

    /// <summary>Keeps its full strength in a control that is off: the time until it can be used again.</summary>
    [Authored] public bool StaysBright { get; set => SetPaint(ref field, value); }

    /// <summary>
    /// While it fades, parts that overlap do not shine through one another. Costs a picture of its own: for a popup
    /// or a panel, not for rows.
    /// </summary>
    [Authored] public bool FadesAsOne { get; set => SetPaint(ref field, value); }
}
