namespace Vantra.Ui;

/// <summary>Sets opacity and usability of a whole branch.</summary>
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
            // A screen's cached picture is drawn with this opacity, and does not change itself.
            if (Object?.Transform is RectTransform { Layer: null }) MarkPaint();
            else UserInterface.Changes++;
        }
    } = 1;

    /// <summary>Whether the controls below can be used. Otherwise they look disabled.</summary>
    [Authored] public bool IsInteractable { get; set => SetPaint(ref field, value); } = true;

    /// <summary>Whether the branch receives the pointer, which otherwise passes through it.</summary>
    [Authored] public bool CatchesPointer { get; set; } = true;

    /// <summary>Whether arrow keys come here only if the rest of the page has nothing in their direction.</summary>
    [Authored] public bool IsNavigatedLast { get; set; }

    /// <summary>Whether the branch keeps its full opacity in a disabled control, such as the time until it can be used again.</summary>
    [Authored] public bool StaysBright { get; set => SetPaint(ref field, value); }

    /// <summary>
    /// Whether the branch fades as a whole, so that overlapping parts do not show through one another. This needs a picture of
    /// its own: use it for a popup or a panel, not for rows.
    /// </summary>
    [Authored] public bool FadesAsOne { get; set => SetPaint(ref field, value); }
}
