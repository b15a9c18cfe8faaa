using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A place for a workshop among the ten of a club, 80×80.</summary>
public sealed class ClubInfoWorkshopView : UiComponent
{
    [Authored] public Image Fill { get; private set; } = null!;
    [Authored] public SceneObject Icon { get; private set; } = null!;

    public SceneObject Build(RectTransform place)
    {
        Fill = new() { Radius = 8 };
        Icon = new("icon") { Place.Middle(48, 48), new Image { Sprite = Vantra.Ui.Icon.Workshop, Color = Style.Ink } };
        return new("place") { place, this, Fill, Icon };
    }

    public void Repaint(WorkshopUiSlotState state, int marks)
    {
        Object.SetActive(state != WorkshopUiSlotState.None);
        Icon.SetActive(state == WorkshopUiSlotState.Installed);
        Fill.Color = state == WorkshopUiSlotState.Installed ? Ladders.Rarity(marks) : Color.White.WithAlpha(.09f);
    }
}
