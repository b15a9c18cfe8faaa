using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A part of a screen that explains the selection, and is hidden without one.</summary>
public sealed class InfoSectionView : UiComponent
{
    public const string ShowAnimation = Motion.Show, HideAnimation = Motion.Hide;

    [Authored] public required Planimator StateAnimator { get; set; }
    [Authored] public required Label InfoText { get; set; }

    public bool IsHidden() => StateAnimator.IsCurrentState(HideAnimation) || Get<UiGroup>() is { Opacity: 0 };

    public void Show(string textKey)
    {
        StateAnimator.Play(ShowAnimation);
        InfoText.Localize(textKey);
    }

    public void Hide()
    {
        if (!IsHidden()) StateAnimator.Play(HideAnimation);
    }
}
