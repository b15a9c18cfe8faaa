using QVX.Cloud.Shared.Workshop;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The club's bays for one kind of work, and how many of them are taken. 48 high.</summary>
public sealed class ClubBaysRow : UiComponent
{
    private const float MarksWidth = 150, Gap = 6;

    [Authored] public WorkshopSlotType Type { get; init; }
    [Authored] public Marks Bays { get; private set; } = null!;

    public SceneObject Build(float y, Icon icon, string key)
    {
        Bays = new() { Gap = Gap, Color = Style.Wait };
        return new(key)
        {
            Place.At(28, y, 380, 48), this, new SceneObject("icon") { Place.At(0, 10, 28, 28), new Image { Sprite = icon, Color = Style.SecondText } },
            new SceneObject("text") { Place.At(44, 0, 180, 48), new Label { Role = Style.RowTitle, Fit = TextFit.Shrink }, new Localized(key) },
            new SceneObject("all") { Place.At(0, 0, MarksWidth, 48, Align.TopRight), new Row { Align = Align.MiddleRight }, new SceneObject("bays") { Bays } },
        };
    }

    public void Repaint()
    {
        var (slots, now) = (Services.Club.ClubWorkshopService.CarSlots ?? [], Services.GetTime());
        Bays.Count = slots.GetTotalSlotsCount(Type);
        Bays.MarkWidth = Math.Min(40, (MarksWidth + Gap) / Math.Max(1, Bays.Count) - Gap);
        Bays.Lit = Bays.Count - slots.GetFreeSlotsCount(Type, now);
    }
}
