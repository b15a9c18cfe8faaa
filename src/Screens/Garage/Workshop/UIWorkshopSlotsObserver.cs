using Q2X;
using QVX.Cloud.Shared.Workshop;
using SharedClient;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// The tile of one kind of work. It opens while a bay is free and the car is not in a workshop; otherwise a press says why it does not.
/// </summary>
public sealed class UIWorkshopSlotsObserver : UiComponent
{
    private WorkshopSlot? _carHeldSlot;
    private int _free, _total;
    private Action? _open;
    private IWorkshopService? _watched;

    public GarageTile Tile { get; } = new();
    public WorkshopSlotType Type { get; init; }

    /// <summary>Whether the work is done in the club's workshop instead of the player's own.</summary>
    public bool IsOfClub { get; init; }

    /// <summary>Whether to show that there is something new; asked again when the car comes out of the workshop.</summary>
    public Func<bool> HasNews { get; init; } = static () => false;

    private IWorkshopService Workshop => IsOfClub ? Services.Club.ClubWorkshopService : Services.UserWorkshop;

    public SceneObject Build(float x, float y, Sprite icon, string title, Action? open = null)
    {
        _open = open;
        Tile.NextBay.Finished += Repaint;
        var tile = Tile.Build(x, y, icon, title, OnButtonClicked);
        tile.Add(this);
        return tile;
    }

    public void Init(Action open) => _open = open;

    public void Repaint()
    {
        var (slots, now) = (Workshop.CarSlots ?? [], Services.GetTime());
        Tile.Button.IsInteractable = Workshop.CarSlots is not null; // a workshop that is still loading is not full
        (_free, _total) = (CountFree(), slots.GetTotalSlotsCount(Type));
        _carHeldSlot = TimersSkipHelper.GetCarHeldSlot();
        Tile.ShowBays(_free, _total, _free == 0 && _total > 0 && _carHeldSlot?.SlotType != Type ? now + slots.GetMinBusyTime(Type, now) : null);
        Tile.SetUnavailable(_free == 0 || _carHeldSlot is not null);
        Tile.SetNews(_carHeldSlot is null && HasNews());
    }

    protected override void OnEnable()
    {
        _watched = Workshop;
        _watched.OnWorkshopUpdated += OnTimerFinished;
    }

    protected override void OnDisable() => _watched!.OnWorkshopUpdated -= OnTimerFinished;

    protected override void Update()
    {
        if (_carHeldSlot is { } slot && !slot.IsHold(Services.GetTime()))
        {
            if (!IsInClub(slot)) Repaint();
        }
        else if (CountFree() != _free) Repaint(); // no event tells when the job of another member ends
    }

    private int CountFree() => (Workshop.CarSlots ?? []).GetFreeSlotsCount(Type, Services.GetTime());

    /// <summary>Reloads the club's workshop when the player's car is done, because another member may have taken the bay by then.</summary>
    private void OnTimerFinished()
    {
        // The event is raised in every frame, for the tiles of all kinds: only the one concerned reloads, and once.
        if (_carHeldSlot is not { } slot || slot.SlotType != Type || slot.IsHold(Services.GetTime()) || !IsInClub(slot)) return;
        _carHeldSlot = null;
        ClubWorkshopScreenPresenter.LoadWorkshop().Forget();
    }

    /// <summary>Whether the club's workshop has the car; only for tiles on the club's screen, because elsewhere that workshop is not watched.</summary>
    private bool IsInClub(WorkshopSlot slot) => IsOfClub && slot.WorkshopType == WorkshopType.ClubWorkshop;

    private void OnButtonClicked()
    {
        if (_carHeldSlot is { } held) InfoPopup.Open(FinishFirst(held.SlotType));
        else if (_free > 0) _open?.Invoke();
        else
        {
            InfoPopup.Open(_total > 1 ? "lbl_slotsbusy_trylater" : WaitOrSkip(Type));
            if (IsOfClub) ClubWorkshopScreenPresenter.LoadWorkshop().Forget(); // no event tells when another member pays to finish a job
        }
    }

    private static string FinishFirst(WorkshopSlotType type) => type switch
    {
        WorkshopSlotType.Upgrade => "lbl_completeupgrade_first",
        WorkshopSlotType.Customization => "lbl_completecustom_first",
        _ => "lbl_completeservicing_first",
    };

    private static string WaitOrSkip(WorkshopSlotType type) => type switch
    {
        WorkshopSlotType.Upgrade => "lbl_busyupgrade_waitskip",
        WorkshopSlotType.Customization => "lbl_busycustom_waitskip",
        _ => "lbl_busyservicing_waitskip",
    };
}
