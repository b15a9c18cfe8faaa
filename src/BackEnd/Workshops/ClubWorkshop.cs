using QVX.Cloud.Shared.Orvane;
using QVX.Cloud.Shared.Workshop;
using QVX.SerializationData.Balance.Impl;

namespace QVX.BackEnd;

/// <summary>A club's workshop. Members share its slots, and the workshop tokens that they install make it faster and cheaper.</summary>
internal sealed class ClubWorkshop(PlayerRequest request, string tag) : IWorkshop
{
    private static readonly WorkshopSlotType[] Types = [WorkshopSlotType.Upgrade, WorkshopSlotType.Maintenance, WorkshopSlotType.Customization];

    private readonly BackEndCore _core = request.Core;
    private readonly DateTime _now = request.Now;
    private readonly GameBalance _balance = request.Core.Setup.Balance.Get<GameBalance>();
    private readonly Dictionary<string, OrvaneTokenMetadata> _metadata = request.Core.Setup.City.Tokens.ToDictionary(token => token.Name, TokenMetadata.Of);

    public WorkshopTerms Terms
    {
        get
        {
            var ready = GetPlaces().WhereReady(_now).ToArray();
            return new(ready.GetMaxUpgradeLevel(_metadata, _balance.ClubSettings!), _balance.ClubSettings!.DefaultCustomizeTime,
                type => ready.GetModifiers(type, _metadata, _balance.ClubNftWorkshopsSettings));
        }
    }

    private StoredClub? Stored(CityFile city) => city.Clubs.GetValueOrDefault(tag);

    public List<WorkshopSlot> GetSlots()
    {
        var settings = _balance.ClubSettings!;
        var places = GetPlaces().WhereReady(_now).ToArray();
        var own = new[] { settings.DefaultWorkshopUpgradeSlots, settings.DefaultWorkshopMaintenanceSlots, settings.DefaultWorkshopCustomizeSlots };
        var held = _core.City.Read(city => Stored(city)?.CarSlots.ToArray() ?? []);
        return WorkshopSlots.Build(WorkshopType.ClubWorkshop, held.WhereHeld(request), _now,
            Types.Zip(own, (type, count) => (type, count + places.Sum(place => _metadata[place.ItemId!].GetSlotsCount(type)))));
    }

    public bool TryHold(WorkshopSlot slot) => _core.City.Change(city =>
    {
        var club = _core.Clubs.Open(city).Open(tag);
        if (club.CarSlots.Exists(other => other.SlotId == slot.SlotId && other.InstallerId != request.PlayerId && other.IsHold(_now))) return false;
        club.CarSlots.RemoveAll(other => other.SlotId == slot.SlotId);
        club.CarSlots.Add(slot);
        return true;
    });

    /// <summary>
    /// Frees the player's slots whose jobs have ended. Other members see the stored slots, so these must not outlast their jobs. Saved
    /// at once, or a crash would restore them.
    /// </summary>
    public static void FreeFinishedSlots(PlayerRequest request)
    {
        if (!request.Core.City.Read(city => city.Clubs.Values.Any(HoldsCar))) return; // most jobs run at home, and the city's file is large
        request.Core.City.Change(city =>
        {
            foreach (var club in city.Clubs.Values.Where(HoldsCar)) club.CarSlots = club.CarSlots.WhereHeld(request);
            return true;
        });

        bool HoldsCar(StoredClub club) => club.CarSlots.Exists(slot => slot.InstallerId == request.PlayerId);
    }

    /// <summary>
    /// Frees a slot once the player is saved. If it were freed earlier, a crash could leave a car with a running job but no slot. If the
    /// job ends by itself meanwhile, another member may already have taken the slot.
    /// </summary>
    public void Free(string slotId) => request.Afterwards(() => _core.City.Change(city => Stored(city)?.CarSlots.RemoveAll(slot => slot.SlotId == slotId && slot.InstallerId == request.PlayerId)));

    /// <summary>Returns the places for workshop tokens. In the city's own clubs, some are taken from the start.</summary>
    public List<NftWorkshopSlot> GetPlaces()
    {
        var count = _balance.ClubSettings!.DefaultNftWorkshopSlotsCount;
        var held = _core.City.Read(city => Stored(city)?.GetInstalled(_now).ToArray() ?? []);
        var first = _core.Setup.City.Clubs.FirstOrDefault(club => club.Tag == tag) is { } own ? (int)(4 * HashRandom.Of(tag)) : 0;
        return
        [
            .. Enumerable.Range(1, count).Select(number =>
            {
                var id = $"place-{number}";
                return number <= first ? CreateInitialWorkshop(id, number) : held.FirstOrDefault(slot => slot.SlotId == id)
                    ?? new NftWorkshopSlot(id, "", "", "", DateTime.UnixEpoch, DateTime.UnixEpoch, DateTime.UnixEpoch);
            }),
        ];
    }

    public NftWorkshopInstallResult Install(OwnedToken workshop) => _core.City.Change(city =>
    {
        if (GetPlaces().Find(place => place.IsEmpty) is not { } free) return NftWorkshopInstallResult.SlotsOccupied;

        var club = _core.Clubs.Open(city).Open(tag);
        club.Removals.Remove(free.SlotId!);
        club.NftSlots.RemoveAll(slot => slot.SlotId == free.SlotId);
        club.NftSlots.Add(new NftWorkshopSlot(free.SlotId, workshop.Id, request.PlayerId, workshop.Name,
            activeSince: _now, activeUntil: _now + _balance.ClubSettings!.InstallNftWorkshopDelay, installTime: _now));
        return NftWorkshopInstallResult.Installed;
    });

    /// <param name="isOwner">Whether the player owns the club, and so may remove any workshop.</param>
    public NftWorkshopEraseResult Erase(string? workshopId, bool isOwner) => _core.City.Change(city =>
    {
        var club = _core.Clubs.Open(city).Open(tag);
        if (club.GetInstalled(_now).FirstOrDefault(slot => slot.HolderId == workshopId) is not { } slot || slot.IsInstalling(_now) || !isOwner && slot.InstallerId != request.PlayerId)
            return NftWorkshopEraseResult.Error;
        if (slot.IsUnInstalling(_now)) return NftWorkshopEraseResult.Erased; // a retry: the first end time stays

        var end = _now + _balance.ClubSettings!.EraseNftWorkshopDelay;
        club.NftSlots[club.NftSlots.IndexOf(slot)] = new NftWorkshopSlot(slot.SlotId, slot.HolderId, slot.InstallerId, slot.ItemId, end, slot.ActiveUntil, slot.InstallTime);
        club.Removals[slot.SlotId!] = end;
        return NftWorkshopEraseResult.Erased;
    });

    private NftWorkshopSlot CreateInitialWorkshop(string id, int number)
    {
        var workshops = _core.Setup.City.Tokens.Where(token => token.ItemClass == "Workshop").ToArray();
        var (token, start) = (workshops[(int)(workshops.Length * HashRandom.Of(tag, number))], _core.Setup.City.Seasons.GetStart(1));
        return new(id, $"{tag}-{number}", _core.Setup.City.Clubs.First(club => club.Tag == tag).Leader, token.Name, start, start, start);
    }
}
