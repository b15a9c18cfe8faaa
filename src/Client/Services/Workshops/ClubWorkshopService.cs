using QVX;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Orvane;
using QVX.Cloud.Shared.Workshop;
using Vantra;

namespace Q2X;

/// <summary>
/// The workshop of the player's club. Workshop tokens installed by members make its jobs faster and cheaper, and allow
/// higher upgrades.
/// </summary>
public sealed class ClubWorkshopService : WorkshopService
{
    public static readonly WorkshopSlotType[] ModifierSlotTypes = Enum.GetValues<WorkshopSlotType>();
    public static readonly Modifiers DefaultModifiers = new();

    private readonly ClubData _club;
    private NftWorkshopSlot[] _tokens = [];
    private Dictionary<string, OrvaneTokenMetadata> _metadata = [];

    internal ClubWorkshopService(ClubData club)
    {
        _club = club;
        GameLoop.Current.Register(FrameStage.Update, 0, WatchTimers);
    }

    private sealed class EventHandlers
    {
        public Action<string>? Installed, UnInstalled;
    }

    /// <summary>Argument: the token's item id.</summary>
    public static event Action<string>? OnInstallWorkshop
    {
        add => Events.Installed += value;
        remove => Events.Installed -= value;
    }

    /// <inheritdoc cref="OnInstallWorkshop"/>
    public static event Action<string>? OnUnInstallWorkshop
    {
        add => Events.UnInstalled += value;
        remove => Events.UnInstalled -= value;
    }

    private static EventHandlers Events => GameLoop.Current.Part<EventHandlers>();

    public override IReadOnlyCollection<NftWorkshopSlot>? NftSlots => CurrentWorkshop?.NftSlots;
    public override string AdditiveSceneName => "ClubWorkshop";
    public override int MaxUpgradeLevel => CurrentWorkshop is null ? 0 : ReadyTokens.GetMaxUpgradeLevel(_metadata, Services.Balance.ClubSettings!);
    public override WorkshopType WorkshopType => WorkshopType.ClubWorkshop;

    /// <summary>Evaluated on each use, as the back end does when a job begins: tokens become ready and expire while a screen is open.</summary>
    private IEnumerable<NftWorkshopSlot> ReadyTokens =>
        _tokens.WhereReady(Services.GetTime()).OrderNftSlots(_metadata).Take(Services.Balance.ClubNftWorkshopsSettings.Length); // one setting per counted token

    public override Task AwaitInit() => _club.AwaitInit();

    /// <summary>Returns the club's cost and time factors for a type of job.</summary>
    public Modifiers GetModifiers(WorkshopSlotType slotType) =>
        _tokens.Length == 0 ? DefaultModifiers : ReadyTokens.GetModifiers(slotType, _metadata, Services.Balance.ClubNftWorkshopsSettings);

    /// <param name="clubId">The club's tag.</param>
    /// <returns>An action that stores the workshop, unless the player has left the club by then.</returns>
    internal async Task<Action> Read(string clubId)
    {
        var workshop = (await Services.Server.MethodExecutor.FetchClubWorkshop(PlayerId, clubId)).Workshop ?? new(null, [], []);
        await Services.NftInventory.AwaitInit();
        return () =>
        {
            if (_club.CurrentClubDetails?.Tag == clubId) SetWorkshop(workshop);
        };
    }

    internal void Forget() => CurrentWorkshop = null;

    public override async Task<NftWorkshopInstallResult> InstallNftWorkshop(string inventoryItemId, string itemId)
    {
        var result = (await Services.Server.MethodExecutor.InstallNftWorkshop(PlayerId, inventoryItemId, itemId)).InstallResult;
        if (result == NftWorkshopInstallResult.Installed) Events.Installed.TryInvoke(itemId);
        return result;
    }

    public override async Task<NftWorkshopEraseResult> EraseNftWorkshop(string inventoryItemId, string itemId)
    {
        if (_club.CurrentClubDetails is not { Tag: var tag }) return NftWorkshopEraseResult.Error;
        var result = (await Services.Server.MethodExecutor.EraseNftWorkshop(PlayerId, inventoryItemId, tag)).InstallResult;
        if (result == NftWorkshopEraseResult.Erased) Events.UnInstalled.TryInvoke(itemId);
        return result;
    }

    private protected override float CostOf(WorkshopSlotType kind) => GetModifiers(kind).CostModifier;

    private protected override Task Reload() => _club.UpdateCurrentClubWorkshop();
    private protected override void RequestReload() => _club.RequestDetails();

    private void SetWorkshop(Workshop workshop)
    {
        CurrentWorkshop = workshop;
        _metadata = Services.NftInventory.AllMeta!.Values.Where(entry => entry.TokenMetadata is not null)
            .ToDictionary(entry => entry.Id!, entry => entry.TokenMetadata!);
        _tokens = [.. workshop.NftSlots.Where(IsKnown)];
        Log.Debug($"Max upgrade car level: {MaxUpgradeLevel}");
        foreach (var slotType in ModifierSlotTypes)
        {
            var modifiers = GetModifiers(slotType);
            Log.Debug($"Modifier '{slotType}' cost: {modifiers.CostModifier}, time: {modifiers.TimeModifier}");
        }
    }

    /// <summary>Filters out tokens without metadata, so that one unknown token does not break the club's workshop.</summary>
    private bool IsKnown(NftWorkshopSlot slot)
    {
        if (string.IsNullOrWhiteSpace(slot.HolderId)) return false;
        if (slot.ItemId is not null && _metadata.ContainsKey(slot.ItemId)) return true;
        Log.Error($"The workshop token {slot.ItemId} in the slot {slot.SlotId} has no metadata.");
        return false;
    }

    private void WatchTimers()
    {
        if (CurrentWorkshop is not { } workshop) return;
        var now = Services.GetTime();
        if (workshop.CarSlots.Exists(slot => !slot.IsEmpty && !slot.IsHold(now))) RaiseUpdated();
    }
}
