using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A place for a workshop among the ten of a club, 80×80.</summary>
public sealed class ClubInfoWorkshopView : UiComponent
{
    public Image Fill { get; } = new() { Radius = 8 };
    public SceneObject Icon { get; } = new("icon") { Place.Middle(48, 48), new Image { Sprite = Vantra.Ui.Icon.Workshop, Color = Style.Ink } };

    public SceneObject Build(RectTransform place) => new("place") { place, this, Fill, Icon };

    public void Repaint(WorkshopUiSlotState state, int marks)
    {
        Object.SetActive(state != WorkshopUiSlotState.None);
        Icon.SetActive(state == WorkshopUiSlotState.Installed);
        Fill.Color = state == WorkshopUiSlotState.Installed ? TierColors.Rarity(marks) : Color.White.WithAlpha(.09f);
    }
}
