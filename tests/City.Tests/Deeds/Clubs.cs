namespace QVX.Evenings;

internal static class Clubs
{
    public static readonly Choice[] Choices = [new("founds a club", 1, Found), new("joins a club", 2, Join), new("leaves his club", 1, Leave)];

    private static async Task<bool?> Found(Deed deed)
    {
        if (Services.Club.Exist) return false;
        var tag = $"T{deed.Luck.Next(4)}";
        deed.Deals.Add(Deal.Price("a club", Services.Balance.ClubSettings!.CreationCost));
        return await Services.Club.CreateClub($"Club {tag}", tag, "", "emblem_01_cat") is { } club && club.OwnerId == Services.User.Game.PlayerId; // he may have joined one of that name meanwhile
    }

    private static async Task<bool?> Join(Deed deed)
    {
        if (Services.Club.Exist) return false;
        var clubs = await Services.Club.GetAllClubs();
        var founded = clubs.Where(static club => club.Tag.Length == 2).ToArray();
        return await Services.Club.JoinClub(deed.Pick(founded is [] ? [.. clubs] : founded).Tag);
    }

    private static async Task<bool?> Leave(Deed deed) => Services.Club.Exist && await Services.Club.LeaveClub();
}
