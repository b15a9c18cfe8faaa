/*
 * Lets a simulated player found, join, run and leave clubs through Services.Club. Each deed first
 * checks whether he is in a club or owns one, and returns false without changing anything when
 * that does not fit. Chance comes from the deed, so that an evening can be repeated.
 */
namespace QVX.Evenings;

internal static class Clubs
{
    public static readonly Choice[] Choices =
    [
        new("founds a club", 3, Found), new("joins a club", 5, Join), new("leaves his club", 1, Leave), new("changes his club", 1, Change),
        new("sends a member away", 1, SendAway), new("looks at the clubs", 1, LookAround),
    ];

    /// <summary>Without one there is nothing to do in it.</summary>
    public static bool IsOwner => Services.Club.CurrentClubDetails?.OwnerId == Services.User.Game.PlayerId;

    private static async Task<bool?> Found(Deed deed)
    {
        if (Services.Club.Exist) return false;
        // Only T0 to T3 can come out, so players often meet on the same tag.
        var tag = $"T{deed.Luck.Next(4)}";
        // The price is noted before the call that charges it.
        deed.Deals.Add(Deal.Price("a club", Services.Balance.ClubSettings!.CreationCost));
        return await Services.Club.CreateClub($"Club {tag}", tag, "", "emblem_01_cat") is not null;
    }

    private static async Task<bool?> Join(Deed deed)
    {
        if (Services.Club.Exist) return false;
        var clubs = await (deed.Luck.Next(4) == 0 ? Services.Club.GetRecommendedClubs() : Services.Club.GetAllClubs());
        // Tags of two characters are those that Found makes. They go first, which brings players
        // together; without any, every listed club is open to choice.
        var founded = clubs.Where(static club => club.Tag.Length == 2).ToArray();
        return await Services.Club.JoinClub(deed.Pick(founded is [] ? [.. clubs] : founded).Tag);
    }

    private static async Task<bool?> Leave(Deed deed) => Services.Club.Exist && await Services.Club.LeaveClub();

    private static async Task<bool?> Change(Deed deed)
    {
        if (!IsOwner) return false;
        return await Services.Club.Update(Services.Club.CurrentClubDetails!.Name!, $"Since {deed.Luck.Next(1000)}", deed.Pick(Services.Balance.ClubIcons).Name) is not null;
    }

    private static async Task<bool?> SendAway(Deed deed)
    {
        if (!IsOwner) return false;
        // The owner is taken out, so he never picks himself; if he is alone, the deed returns
        // false.
        var others = (await Services.Club.GetClubMembers(Services.Club.CurrentClubDetails!.Tag)).Where(static member => member.Id != Services.User.Game.PlayerId).ToArray();
        return others is not [] && await Services.Club.KickFromClub(deed.Pick(others).Id!);
    }

    private static async Task<bool?> LookAround(Deed deed)
    {
        var clubs = await Services.Club.Search(deed.Pick(["T", "a", "Club T1", ""]));
        return clubs is not [] && await Services.Club.GetClubMembers(deed.Pick(clubs).Tag) is not [];
    }
}
