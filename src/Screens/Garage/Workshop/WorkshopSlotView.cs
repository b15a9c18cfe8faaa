using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A bay of a workshop: taken, free or not built yet.</summary>
public sealed class WorkshopSlotView : UiComponent
{
    private Image WorkshopIcon => Get<Image>()!;

    public static SceneObject Build(RectTransform place) => new("place") { place, new Image(), new WorkshopSlotView() };

    public void Repaint(Sprite sprite) => WorkshopIcon.Sprite = sprite;
}
