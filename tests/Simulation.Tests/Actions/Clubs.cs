namespace QVX.Simulation;

internal static class Clubs
{
    public static readonly ActionType[] Actions =
    [
        new("creates a club", 3, Create), new("joins a club", 5, Join), new("leaves the club", 1, Leave), new("edits the club", 1, Edit),
        new("removes a member", 1, Kick), new("browses clubs", 1, Browse),
    ];

    public static bool IsOwner => Services.Club.CurrentClubDetails?.OwnerId == Services.User.Game.PlayerId;

    private static async Task<bool?> Create(PlayerAction action)
    {
        if (Services.Club.Exist) return false;
        var (tag, about) = ($"T{action.Random.Next(4)}", $"Founded by chance {action.Random.Next()}");
        action.Transactions.Add(Transaction.Price("a club", Services.Balance.ClubSettings!.CreationCost));
        return (await Services.Club.CreateClub($"Club {tag}", tag, about, "emblem_01_cat"))?.Description == about; // a second press may find the club created by the first
    }

    private static async Task<bool?> Join(PlayerAction action)
    {
        if (Services.Club.Exist) return false;
        var clubs = await (action.Random.Next(4) == 0 ? Services.Club.GetRecommendedClubs() : Services.Club.GetAllClubs());
        var founded = clubs.Where(static club => club.Tag.Length == 2).ToArray();
        return await Services.Club.JoinClub(action.Pick(founded is [] ? [.. clubs] : founded).Tag);
    }

    private static async Task<bool?> Leave(PlayerAction action) => Services.Club.Exist && await Services.Club.LeaveClub();

    private static async Task<bool?> Edit(PlayerAction action)
    {
        if (!IsOwner) return false;
        return await Services.Club.Update(Services.Club.CurrentClubDetails!.Name!, $"Since {action.Random.Next(1000)}", action.Pick(Services.Balance.ClubIcons).Name) is not null;
    }

    private static async Task<bool?> Kick(PlayerAction action)
    {
        if (!IsOwner) return false;
        var others = (await Services.Club.GetClubMembers(Services.Club.CurrentClubDetails!.Tag)).Where(static member => member.Id != Services.User.Game.PlayerId).ToArray();
        return others is not [] && await Services.Club.KickFromClub(action.Pick(others).Id!);
    }

    private static async Task<bool?> Browse(PlayerAction action)
    {
        var clubs = await Services.Club.Search(action.Pick(["T", "a", "Club T1", ""]));
        return clubs is not [] && await Services.Club.GetClubMembers(action.Pick(clubs).Tag) is not [];
    }
}
