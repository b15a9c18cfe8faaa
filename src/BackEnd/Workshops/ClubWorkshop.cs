using QVX.Cloud.Shared.Orvane;
using QVX.Cloud.Shared.Workshop;
using QVX.SerializationData.Balance.Impl;

namespace QVX.BackEnd;

/// <summary>Members share its slots, and the workshops that they bring make it faster and cheaper.</summary>
internal sealed class ClubWorkshop(BackEndCore core, string tag, DateTime now) : IWorkshop
{
    private static readonly WorkshopSlotType[] Types = [WorkshopSlotType.Upgrade, WorkshopSlotType.Maintenance, WorkshopSlotType.Customization];

    private readonly GameBalance _balance = core.Setup.Balance.Get<GameBalance>();
    private readonly Dictionary<string, OrvaneTokenMetadata> _metadata = core.Setup.City.Tokens.ToDictionary(token => token.Name, TokenMetadata.Of);

    public WorkshopTerms Terms
    {
        get
        {
            var ready = GetPlaces().GetReady(now).ToArray();
            return new(ready.GetMaxUpgradeLevel(_metadata, _balance.ClubSettings!), _balance.ClubSettings!.DefaultCustomizeTime,
                type => ready.GetModifiers(type, _metadata, _balance.ClubNftWorkshopsSettings));
        }
    }

    private StoredClub? Stored(CityFile city) => city.Clubs.GetValueOrDefault(tag);

    public List<WorkshopSlot> GetSlots()
    {
        var settings = _balance.ClubSettings!;
        var places = GetPlaces().GetReady(now).ToArray();
        var own = new[] { settings.DefaultWorkshopUpgradeSlots, settings.DefaultWorkshopMaintenanceSlots, settings.DefaultWorkshopCustomizeSlots };
        var held = core.City.Read(city => Stored(city)?.CarSlots.ToArray() ?? []);
        return WorkshopSlots.Lay(WorkshopType.ClubWorkshop, held, now,
            Types.Zip(own, (type, count) => (type, count + places.Sum(place => _metadata[place.ItemId!].GetSlotsCount(type)))));
    }

    public bool TryHold(WorkshopSlot slot) => core.City.Change(city =>
    {
        var club = core.Clubs.Open(city).Open(tag);
        if (club.CarSlots.Exists(other => other.SlotId == slot.SlotId && other.IsHold(now))) return false;
        club.CarSlots.RemoveAll(other => other.SlotId == slot.SlotId);
        club.CarSlots.Add(slot);
        return true;
    });

    public void Free(string slotId) => core.City.Change(city => Stored(city)?.CarSlots.RemoveAll(slot => slot.SlotId == slotId));

    /// <summary>Places for workshops. In clubs of the city some are taken from the start.</summary>
    public List<NftWorkshopSlot> GetPlaces()
    {
        var count = _balance.ClubSettings!.DefaultNftWorkshopSlotsCount;
        var held = core.City.Read(city => Stored(city)?.GetInstalled(now).ToArray() ?? []);
        var first = core.Setup.City.Clubs.FirstOrDefault(club => club.Tag == tag) is { } own ? (int)(4 * Chance.Of(tag)) : 0;
        return
        [
            .. Enumerable.Range(1, count).Select(number =>
            {
                var id = $"place-{number}";
                return number <= first ? Furnish(id, number) : held.FirstOrDefault(slot => slot.SlotId == id)
                    ?? new NftWorkshopSlot(id, "", "", "", DateTime.UnixEpoch, DateTime.UnixEpoch, DateTime.UnixEpoch);
            }),
        ];
    }

    public NftWorkshopInstallResult Install(PlayerRequest request, OwnedToken workshop) => core.City.Change(city =>
    {
        if (GetPlaces().Find(place => place.IsEmpty) is not { } free) return NftWorkshopInstallResult.SlotsOccupied;

        var club = core.Clubs.Open(city).Open(tag);
        club.Removals.Remove(free.SlotId!);
        club.NftSlots.RemoveAll(slot => slot.SlotId == free.SlotId);
        club.NftSlots.Add(new NftWorkshopSlot(free.SlotId, workshop.Id, request.PlayerId, workshop.Name,
            activeSince: now, activeUntil: now + _balance.ClubSettings!.InstallNftWorkshopDelay, installTime: now));
        return NftWorkshopInstallResult.Installed;
    });

    /// <param name="isOwner">Of the club: he may remove any.</param>
    public NftWorkshopEraseResult Erase(PlayerRequest request, string? workshopId, bool isOwner) => core.City.Change(city =>
    {
        var club = core.Clubs.Open(city).Open(tag);
        if (club.GetInstalled(now).FirstOrDefault(slot => slot.HolderId == workshopId) is not { } slot || slot.IsInstalling(now) || !isOwner && slot.InstallerId != request.PlayerId)
            return NftWorkshopEraseResult.Error;

        var end = now + _balance.ClubSettings!.EraseNftWorkshopDelay;
        club.NftSlots[club.NftSlots.IndexOf(slot)] = new NftWorkshopSlot(slot.SlotId, slot.HolderId, slot.InstallerId, slot.ItemId, end, slot.ActiveUntil, slot.InstallTime);
        club.Removals[slot.SlotId!] = end;
        return NftWorkshopEraseResult.Erased;
    });

    private NftWorkshopSlot Furnish(string id, int number)
    {
        var workshops = core.Setup.City.Tokens.Where(token => token.ItemClass == "Workshop").ToArray();
        var (token, start) = (workshops[(int)(workshops.Length * Chance.Of(tag, number))], core.Setup.City.Seasons.GetStart(1));
        return new(id, $"{tag}-{number}", core.Setup.City.Clubs.First(club => club.Tag == tag).Leader, token.Name, start, start, start);
    }
}
