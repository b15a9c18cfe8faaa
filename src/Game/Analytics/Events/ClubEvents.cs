/*
 * Reports club membership, chat messages and the workshops that a club installs or removes.
 * AnalyticsClub listens to the club service and its chat and sends a separate event name for each
 * action, with only the club's id. The two workshop listeners use static events and share
 * Describe, so that both events carry the same basic attributes.
 */
using Lanternfold.EventTracker;
using Q2X;

namespace QVX;

public sealed class AnalyticsClub : AnalyticEvent
{
    public AnalyticsClub()
    {
        var club = Services.Club;
        On<string>(handler => club.OnCreateClub += handler, handler => club.OnCreateClub -= handler, id => Track(EventCreateName, id));
        On<string>(handler => club.OnJoinClub += handler, handler => club.OnJoinClub -= handler, id => Track(EventJoinName, id));
        On<string>(handler => club.OnLeaveClub += handler, handler => club.OnLeaveClub -= handler, id => Track(EventLeaveName, id));
        // Read once, so the chat service must exist when this listener is created; Dispose later
        // unsubscribes from this same object.
        var chat = club.ClubChatService;
        On<string>(handler => chat.OnChatMessageSent += handler, handler => chat.OnChatMessageSent -= handler, id => Track(EventMessageSentName, id));
    }

    /// <summary>Common name for the events below.</summary>
    public override string EventName => "club";

    public static string EventCreateName => "create_club";
    public static string EventJoinName => "join_club";
    public static string EventLeaveName => "leave_club";
    public static string EventMessageSentName => "club_message_sent";

    /// <summary>
    /// The inner call passes attributes rather than text, so it reaches the inherited Track and not
    /// this method again.
    /// </summary>
    private static void Track(string name, string clubId) => Track(name, new EventAttributes { { "club_id", clubId } });
}

public sealed class AnalyticsNftWorkshopInstalled : AnalyticEvent
{
    public AnalyticsNftWorkshopInstalled() => On<string>(
        static handler => ClubWorkshopService.OnInstallWorkshop += handler, static handler => ClubWorkshopService.OnInstallWorkshop -= handler,
        id => Track(EventName, Describe(id)));

    public override string EventName => "workshop_installed";

    /// <summary>
    /// Returns a new set on each call, which lets the uninstall listener add to it. A token with
    /// name Garage, rarity Rare and edition 2 gives the type "Garage_Rare_2"; a token without
    /// metadata gives null, and the event is still sent.
    /// </summary>
    internal static EventAttributes Describe(string itemId) => new()
    {
        { "club_id", Services.Club.CurrentClubDetails?.Tag },
        { "workshop_id", itemId },
        { "workshop_type", Services.NftInventory.GetTokenMeta(itemId) is { } token ? $"{token.Name}_{token.Rarity}_{token.Edition}" : null },
    };
}

public sealed class AnalyticsNftWorkshopUninstalled : AnalyticEvent
{
    public static readonly string ByPlayer = "by_player";

    public AnalyticsNftWorkshopUninstalled() => On<string>(
        static handler => ClubWorkshopService.OnUnInstallWorkshop += handler, static handler => ClubWorkshopService.OnUnInstallWorkshop -= handler,
        id =>
        {
            var attributes = AnalyticsNftWorkshopInstalled.Describe(id);
            attributes.Add("workshop_uninstall_type", ByPlayer);
            Track(EventName, attributes);
        });

    public override string EventName => "workshop_uninstalled";
}
