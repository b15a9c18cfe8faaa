using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Data.Club;
using QVX.Cloud.Shared.Workshop;
using QVX.SerializationData.Balance.Impl.Clubs;

namespace QVX.BackEnd;

/// <summary>Clamps stored times to the current time, in case the machine's clock was ahead. Otherwise timeouts would last too long.</summary>
internal static class ClockRepair
{
    public static void ClampFutureTimes(ChatFile chat, DateTime now)
    {
        foreach (var (room, messages) in chat.Rooms.ToArray())
            if (messages.Exists(message => message.SentAt > now))
                chat.Rooms[room] = [.. messages.Select(message => new ChatMessage(message.Sender, message.SentAt > now ? now : message.SentAt, message.Text))];
    }

    public static void ClampFutureTimes(CityFile city, DateTime now, ClubSettingsBalance? settings)
    {
        foreach (var (playerId, left) in city.ClubLeavers.ToArray()) city.ClubLeavers[playerId] = Limit(left);
        foreach (var club in city.Clubs.Values)
        {
            if (club.Details is { } details) (details.CreatedAt, details.UpdatedAt) = (Limit(details.CreatedAt), Limit(details.UpdatedAt));
            foreach (var member in club.Members.Concat(club.Drivers)) member.JoinAt = Limit(member.JoinAt);
            foreach (var (playerId, sent) in club.SentAway.ToArray()) club.SentAway[playerId] = Limit(sent);
            foreach (var (place, end) in club.Removals.ToArray())
                if (end > now + settings?.EraseNftWorkshopDelay) club.Removals[place] = now;
            club.NftSlots = [.. club.NftSlots.Select(slot => slot.InstallTime > now ? ShiftToNow(slot) : slot)];
        }

        DateTime Limit(DateTime time) => time > now ? now : time;

        NftWorkshopSlot ShiftToNow(NftWorkshopSlot slot) => new(slot.SlotId, slot.HolderId, slot.InstallerId, slot.ItemId,
            slot.ActiveSince - (slot.InstallTime - now), slot.ActiveUntil - (slot.InstallTime - now), now);
    }
}
