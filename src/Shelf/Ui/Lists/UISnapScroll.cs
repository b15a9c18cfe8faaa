using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Scrolls a row of panels smoothly until the selected one is in place.</summary>
public sealed class UISnapScroll : UiComponent
{
    private int _selectedPanID;

    [Authored] public required RectTransform ScrollContentRect { get; set; }
    [Authored] public float SnapSpeed { get; set; } = 3;

    public void SetSelectedElement(int id) => _selectedPanID = Math.Clamp(id, 0, Math.Max(0, ScrollContentRect.Children.Count - 1));

    protected override void FixedUpdate()
    {
        var children = ScrollContentRect.Children;
        if (children.Count == 0) return;
        var goal = -children[_selectedPanID].LocalPosition.X;
        var x = ScrollContentRect.AnchoredPosition.X;
        // One step for each panel, so that a long row moves faster.
        for (var i = 0; i < children.Count; i++) x = Maths.SmoothStep(x, goal, SnapSpeed * GameTime.FixedStep);
        ScrollContentRect.AnchoredPosition = new(x, 0);
    }
}
