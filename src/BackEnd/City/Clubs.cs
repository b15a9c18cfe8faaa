using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Data.Club;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Utilities;
using QVX.SerializationData.Balance.Impl;

namespace QVX.BackEnd;

/// <summary>Founds clubs, and lets players in and out.</summary>
internal sealed class Clubs(BackEndCore core)
{
    private const int MaxAbout = 120;
    private const int MaxFound = 50;

    private GameBalance Balance => core.Setup.Balance.Get<GameBalance>();

    public T Read<T>(Func<ClubBook, T> read) => core.City.Read(city => read(Open(city)));

    public string? FindTagOf(string playerId) => core.City.Read(city => city.FindClubOf(playerId));

    /// <summary>Workshops of the player that stand in his club's.</summary>
    public HashSet<string> GetInstalledTokens(string playerId) => core.City.Read(city => city.Clubs.Values
        .SelectMany(club => club.GetInstalled(core.Now)).Where(slot => slot.InstallerId == playerId).Select(slot => slot.HolderId!).ToHashSet());

    public void CountVictory(string playerId, DateTime now) => core.City.ChangeSoon(now, city =>
    {
        if (city.FindClubOf(playerId) is { } tag) Open(city).Open(tag).Victories++;
    });

    public List<ClubDetails> Recommend() => Read(book =>
        book.Tags.Select(book.GetDetails).Where(club => club.MembersCount < book.Settings.MembersLimit)
            .OrderByDescending(club => club.Points).Take(book.Settings.RecommendedClubsLimit).ToList());

    /// <summary>Without any text it finds all of them. The best come first.</summary>
    public List<ClubDetails> Search(string? name, string? tag)
    {
        var texts = new[] { name?.Trim(), tag?.Trim() }.Where(text => !string.IsNullOrEmpty(text)).ToArray();
        return Read(book => book.Tags.Select(book.GetDetails)
            .Where(club => texts is [] || texts.Any(text => club.Name.Contains(text!, StringComparison.OrdinalIgnoreCase) || club.Tag.Contains(text!, StringComparison.OrdinalIgnoreCase)))
            .OrderByDescending(club => club.Points).Take(MaxFound).ToList());
    }

    public (ClubDetails? Club, ClubMemberDetails? Member) Create(PlayerRequest request, ClubDetails? wish)
    {
        if (wish is null || !Locks.IsOpen(request.Game, Balance.ClubSettings?.UnlockRequired)) return default;
        if (Normalise(wish) is not { } details || request.Preview(new InboxCreateClubCommand(null, null)) is null) return default;

        if (!Read(book => book.Exists(details.Tag))) core.Chat.Prepare(details.Tag, request.Now);
        Cards.Update(request);
        var member = new ClubMemberDetails(request.PlayerId, ClubRole.Owner) { Name = request.Game.PlayerState.Name, JoinAt = request.Now };
        (details.OwnerId, details.CreatedAt, details.UpdatedAt) = (request.PlayerId, request.Now, request.Now);
        try
        {
            core.City.Change(city =>
            {
                var book = Open(city);
                if (!MayJoin(book, request.PlayerId) || book.Exists(details.Tag) || book.Tags.Any(tag => IsSame(book.GetDetails(tag).Name, details.Name)))
                    throw new RefusedException("The name is taken, or the player may not join a club now.");
                city.Clubs[details.Tag] = new StoredClub { Details = details, Id = Dice.NewId(), Members = [member], Season = request.Core.Setup.City.Seasons.GetNumber(request.Now) };
                return true;
            });
        }
        catch (RefusedException)
        {
            return default;
        }

        // Only now: a crash in between may forget the fee, which is taken later, but never the club.
        TakeFee(request, details.Tag);
        return (Read(book => book.GetDetails(details.Tag)), member);
    }

    /// <summary>The back end stopped between the founding of a club and its price.</summary>
    public void TakeOpenFee(PlayerRequest request)
    {
        if (FindTagOf(request.PlayerId) is { } tag && Read(book => book.FindMembership(request.PlayerId)?.Role) == ClubRole.Owner) TakeFee(request, tag);
    }

    /// <summary>Once for each club.</summary>
    private void TakeFee(PlayerRequest request, string tag)
    {
        var id = core.City.Read(city => city.Clubs[tag].Id) ?? tag;
        if (request.Record.PaidClub == id || request.Run(new InboxCreateClubCommand(null, null)) is null) return;
        request.Record.PaidClub = id;
        request.Save();
    }

    public ClubDetails? Update(PlayerRequest request, ClubDetails? wish)
    {
        if (wish is null || Normalise(wish) is not { } details) return null;
        return Try(city =>
        {
            var book = Open(city);
            if (!city.Clubs.TryGetValue(details.Tag, out var club) || club.Details?.OwnerId != request.PlayerId || club.Details.Name != details.Name)
                throw new RefusedException("Only the owner changes a club, and never its name.");
            (club.Details.Description, club.Details.Icon, club.Details.UpdatedAt) = (details.Description, details.Icon, request.Now);
            return book.GetDetails(details.Tag);
        });
    }

    public (ClubDetails? Club, ClubMemberDetails? Member) Join(PlayerRequest request, string? tag)
    {
        if (!Locks.IsOpen(request.Game, Balance.ClubSettings?.UnlockRequired)) return default;
        Cards.Update(request);
        var member = new ClubMemberDetails(request.PlayerId, ClubRole.Member) { Name = request.Game.PlayerState.Name, JoinAt = request.Now };
        return Try(city =>
        {
            var book = Open(city);
            if (!MayJoin(book, request.PlayerId) || !book.Exists(tag) || book.Refuses(tag!, request.PlayerId) || book.GetMembers(tag!).Count >= book.Settings.MembersLimit)
                throw new RefusedException("The player may not join the club.");
            book.Open(tag!).Members.Add(member);
            return ((ClubDetails?)book.GetDetails(tag!), (ClubMemberDetails?)member);
        });
    }

    public bool Leave(PlayerRequest request)
    {
        var others = Try(city =>
        {
            var book = Open(city);
            if (book.FindTagOf(request.PlayerId) is not { } tag) throw new RefusedException("The player is in no club.");
            city.ClubLeavers[request.PlayerId] = request.Now; // whoever is sent away, or loses his club, need not wait for the next one
            if (city.Clubs[tag].Details?.OwnerId != request.PlayerId)
            {
                Remove(city, tag, request.PlayerId);
                return [];
            }
            // A club ends with its owner.
            var members = city.Clubs[tag].Members.Select(member => member.Id!).ToArray();
            foreach (var member in members) Remove(city, tag, member);
            city.Clubs.Remove(tag);
            core.Chat.Forget(tag, request.Now);
            return members.Where(member => member != request.PlayerId).ToArray();
        });
        foreach (var other in others ?? []) request.Afterwards(() => TellKicked(other));
        return others is not null;
    }

    public bool Kick(PlayerRequest request, string? memberId)
    {
        var isKicked = Try(city =>
        {
            var tag = Open(city).FindTagOf(request.PlayerId);
            if (tag is null || memberId is null || memberId == request.PlayerId || city.Clubs[tag].Details?.OwnerId != request.PlayerId)
                throw new RefusedException("Only the owner sends members away, and never himself.");

            if (city.Clubs[tag].Drivers.RemoveAll(driver => driver.Id == memberId) > 0) city.Clubs[tag].Refused.Add(memberId);
            else if (city.Clubs[tag].Members.Exists(member => member.Id == memberId))
            {
                Remove(city, tag, memberId);
                city.Clubs[tag].SentAway[memberId] = request.Now;
            }
            else throw new RefusedException("There is no such member.");
            return true;
        });
        if (isKicked && Guid.TryParse(memberId, out _)) request.Afterwards(() => TellKicked(memberId));
        return isKicked;
    }

    internal ClubBook Open(CityFile city) => new(city, core.Setup.City, Balance.ClubSettings ?? throw new RefusedException("There are no clubs."), core.Now);

    /// <summary>The workshops that the player has brought go with him, and so do his cars.</summary>
    private static void Remove(CityFile city, string tag, string playerId)
    {
        var club = city.Clubs[tag];
        club.Members.RemoveAll(member => member.Id == playerId);
        club.NftSlots.RemoveAll(slot => slot.InstallerId == playerId);
        club.CarSlots.RemoveAll(slot => slot.InstallerId == playerId);
    }

    private static bool MayJoin(ClubBook book, string playerId) => book.FindTagOf(playerId) is null && book.FindWaitOf(playerId) is null;

    private static bool IsSame(string name, string other) => name.Equals(other, StringComparison.OrdinalIgnoreCase);

    /// <summary>Unless he has found another club meanwhile.</summary>
    private void TellKicked(string playerId) => core.Errands.Insist(() => core.With(playerId, new Cloud.Shared.CallContext(), request =>
    {
        if (request.HasGame && FindTagOf(playerId) is null) request.Raise(new KickedFromClubEvent());
        return true;
    }));

    /// <summary>Null when something in it cannot be.</summary>
    private ClubDetails? Normalise(ClubDetails wish)
    {
        var (name, tag, about) = ((wish.Name ?? "").Trim(), (wish.Tag ?? "").Trim().ToUpperInvariant(), (wish.Description ?? "").Trim());
        return name.Length is >= 3 and <= 20 && tag.Length is >= 2 and <= 5 && tag.All(char.IsAsciiLetterOrDigit) && about.Length <= MaxAbout
            && !(name + about).Any(char.IsControl) && Array.Exists(Balance.ClubIcons, icon => icon.Name == wish.Icon)
            ? new ClubDetails { Name = name, Tag = tag, Description = about, Icon = wish.Icon! }
            : null;
    }

    /// <summary>Nobody pays for it, so it need not be saved at once.</summary>
    private T? Try<T>(Func<CityFile, T> change)
    {
        try
        {
            return core.City.ChangeSoon(core.Now, change);
        }
        catch (RefusedException)
        {
            return default;
        }
    }
}
