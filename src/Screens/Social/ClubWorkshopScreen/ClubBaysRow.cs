using QVX.Cloud.Shared.Workshop;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The club's bays for one kind of work, and how many of them are taken. 48 high.</summary>
public sealed class ClubBaysRow : UiComponent
{
    private const float MarksWidth = 150, Gap = 6;

    private readonly Marks _bays = new() { Gap = Gap, Color = Style.Wait };

    public WorkshopSlotType Type { get; init; }

    public SceneObject Build(float y, Icon icon, string key) => new(key)
    {
        Place.At(28, y, 380, 48), this, new SceneObject("icon") { Place.At(0, 10, 28, 28), new Image { Sprite = icon, Color = Style.SecondText } },
        new SceneObject("text") { Place.At(44, 0, 180, 48), new Label { Role = Style.RowTitle, Fit = TextFit.Shrink }, new Localized(key) },
        new SceneObject("all") { Place.At(0, 0, MarksWidth, 48, Align.TopRight), new Row { Align = Align.MiddleRight }, new SceneObject("bays") { _bays } },
    };

    private static IReadOnlyCollection<WorkshopSlot> Slots => Services.Club.ClubWorkshopService.CarSlots ?? [];

    public void Repaint()
    {
        _bays.Count = Slots.GetTotalSlotsCount(Type);
        _bays.MarkWidth = Math.Min(40, (MarksWidth + Gap) / Math.Max(1, _bays.Count) - Gap);
        Update();
    }

    /// <summary>Counts the taken bays in each frame, because no event tells when the job of another member ends.</summary>
    protected override void Update() => _bays.Lit = _bays.Count - Slots.GetFreeSlotsCount(Type, Services.GetTime());
}
