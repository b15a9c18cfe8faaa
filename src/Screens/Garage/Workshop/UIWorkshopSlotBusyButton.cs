using QVX.Cloud.Shared.Workshop;
using SharedClient;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shown while a workshop has the player's car, 436×88: the kind of work and the remaining time.</summary>
public sealed class UIWorkshopSlotBusyButton : UiComponent
{
    private readonly Countdown _busyButtonTimer = new();
    private WorkshopSlotType? _slotType;
    private Action? _onTimerCompleted;
    private WorkshopSlot? _carHeldSlot;

    public Button Button { get; } = new() { Role = Style.Tile };
    public Label HeaderText { get; } = new() { Role = Style.RowTitle, Fit = TextFit.Shrink };

    public SceneObject Build(RectTransform place) => new("busy", active: false)
    {
        place, this, Button,
        new SceneObject("work") { Place.Fill(28, 0, 170), HeaderText, new Localized() }, _busyButtonTimer.Build(Place.At(28, 0, 140, 44, Align.MiddleRight)),
    };

    /// <param name="slotType">The only kind of work to show; null for all.</param>
    public void Init(WorkshopSlotType? slotType, Action? onTimerCompleted)
    {
        (_slotType, _onTimerCompleted) = (slotType, onTimerCompleted);
        Button.SetAction(OnButtonClicked);
        _busyButtonTimer.Finished += OnTimerCompleted;
    }

    public void Repaint() => RepaintWhenLoaded().Forget();

    public static string GetSlotName(WorkshopSlotType slotType) => slotType switch
    {
        WorkshopSlotType.Upgrade => LocalizationKey.Upgrade,
        WorkshopSlotType.Maintenance => LocalizationKey.Service,
        WorkshopSlotType.Customization => LocalizationKey.Customization,
        _ => "",
    };

    /// <summary>Returns the slot that holds the player's car, once both workshops are loaded.</summary>
    private static async Task<WorkshopSlot?> GetCarHeldSlot()
    {
        await Services.Club.AwaitInit();
        await Services.UserWorkshop.AwaitInit();
        return TimersSkipHelper.GetCarHeldSlot();
    }

    private async Task RepaintWhenLoaded()
    {
        _carHeldSlot = await GetCarHeldSlot();
        if (!Object.Exists()) return;
        Object.SetActive(_carHeldSlot is { } held && (_slotType is null || held.SlotType == _slotType));
        if (!Object.ActiveSelf) return;
        HeaderText.Localize(GetSlotName(_carHeldSlot!.SlotType));
        _busyButtonTimer.Show(_carHeldSlot.HoldUntil);
    }

    private void OnTimerCompleted()
    {
        Repaint();
        _onTimerCompleted?.Invoke();
    }

    private void OnButtonClicked()
    {
        if (_carHeldSlot is { } slot) InfoPopup.Open(LocalizationKey.WorkshopSlotReleased, (slot.HoldUntil - Services.GetTime()).Format());
    }
}
