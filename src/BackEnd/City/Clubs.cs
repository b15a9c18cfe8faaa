using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Data.Club;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Utilities;
using QVX.SerializationData.Balance.Impl;

namespace QVX.BackEnd;

/// <summary>Creates clubs, and lets players join and leave them.</summary>
internal sealed class Clubs(BackEndCore core)
{
    private const int MaxDescriptionLength = 120;
    private const int MaxSearchResults = 50;

    private GameBalance Balance => core.Setup.Balance.Get<GameBalance>();

    public T Read<T>(Func<ClubDirectory, T> read) => core.City.Read(city => read(Open(city)));

    public string? FindTagOf(string playerId) => core.City.Read(city => city.FindClubOf(playerId));

    /// <summary>Whether a player owns the club that they are in.</summary>
    public bool IsOwner(string playerId) => Read(clubs => clubs.FindMembership(playerId)?.Role) == ClubRole.Owner;

    /// <summary>Returns the ids of the player's workshop tokens that are installed in a club's workshop.</summary>
    public HashSet<string> GetInstalledTokens(string playerId) => core.City.Read(city => city.Clubs.Values
        .SelectMany(club => club.GetInstalled(core.Now)).Where(slot => slot.InstallerId == playerId).Select(slot => slot.HolderId!).ToHashSet());

    public void CountVictory(string playerId, DateTime now) => core.City.ChangeAndSaveLater(now, city =>
    {
        if (city.FindClubOf(playerId) is { } tag) Open(city).Open(tag).Victories++;
    });

    public List<ClubDetails> Recommend() => Read(clubs =>
        clubs.Tags.Select(clubs.GetDetails).Where(club => club.MembersCount < clubs.Settings.MembersLimit)
            .OrderByDescending(club => club.Points).Take(clubs.Settings.RecommendedClubsLimit).ToList());

    /// <summary>Finds clubs by a part of their name, or by a part of their tag, best first. Without any text, finds all.</summary>
    public List<ClubDetails> Search(string? name, string? tag)
    {
        (name, tag) = (name?.Trim() ?? "", tag?.Trim() ?? "");
        return Read(clubs => clubs.Tags.Select(clubs.GetDetails)
            .Where(club => name + tag == "" || Has(club.Name, name) || Has(club.Tag, tag))
            .OrderByDescending(club => club.Points).Take(MaxSearchResults).ToList());

        static bool Has(string text, string part) => part.Length > 0 && text.Contains(part, StringComparison.OrdinalIgnoreCase);
    }

    public (ClubDetails? Club, ClubMemberDetails? Member) Create(PlayerRequest request, ClubDetails? requested)
    {
        if (requested is null || !Unlocks.IsUnlocked(request.Game, Balance.ClubSettings?.UnlockRequired)) return default;
        if (Normalise(requested) is not { } details || request.Preview(new InboxCreateClubCommand(null, null)) is null) return default;

        PlayerCards.Update(request);
        var member = new ClubMemberDetails(request.PlayerId, ClubRole.Owner) { Name = request.Game.PlayerState.Name, JoinAt = request.Now };
        (details.OwnerId, details.CreatedAt, details.UpdatedAt) = (request.PlayerId, request.Now, request.Now);
        try
        {
            core.City.Change(city =>
            {
                var clubs = Open(city);
                if (!MayJoin(clubs, request.PlayerId) || clubs.Exists(details.Tag) || clubs.Tags.Any(tag => IsSame(clubs.GetDetails(tag).Name, details.Name)))
                    throw new RefusedException("The club's name or tag is taken, or the player cannot join a club now.");
                core.Chat.Prepare(details.Tag, request.Now); // while the tag is locked: the chat may already belong to a club that was created a moment ago
                city.Clubs[details.Tag] = new StoredClub { Details = details, Id = RandomSource.NewId(), Members = [member], Season = request.Core.Setup.City.Seasons.GetNumber(request.Now) };
                return true;
            });
        }
        catch (RefusedException)
        {
            return default;
        }

        // Charged last: after a crash in between, the fee is still missing and is charged later, but the club is not lost.
        ChargeFee(request, details.Tag);
        return (Read(clubs => clubs.GetDetails(details.Tag)), member);
    }

    /// <summary>Charges the fee if the back end stopped between creating a club and charging for it.</summary>
    public void ChargeMissingFee(PlayerRequest request)
    {
        if (FindTagOf(request.PlayerId) is { } tag && IsOwner(request.PlayerId)) ChargeFee(request, tag);
    }

    /// <summary>Charges the fee, once for each club.</summary>
    private void ChargeFee(PlayerRequest request, string tag)
    {
        var id = core.City.Read(city => city.Clubs[tag].Id) ?? tag;
        if (request.Record.PaidClub == id || request.Run(new InboxCreateClubCommand(null, null)) is null) return;
        request.Record.PaidClub = id;
        request.Save();
    }

    public ClubDetails? Update(PlayerRequest request, ClubDetails? requested)
    {
        if (requested is null || Normalise(requested) is not { } details) return null;
        return Try(city =>
        {
            var clubs = Open(city);
            if (!city.Clubs.TryGetValue(details.Tag, out var club) || club.Details?.OwnerId != request.PlayerId || club.Details.Name != details.Name)
                throw new RefusedException("Only the owner can change a club, and its name is fixed.");
            (club.Details.Description, club.Details.Icon, club.Details.UpdatedAt) = (details.Description, details.Icon, request.Now);
            return clubs.GetDetails(details.Tag);
        });
    }

    public (ClubDetails? Club, ClubMemberDetails? Member) Join(PlayerRequest request, string? tag)
    {
        if (!Unlocks.IsUnlocked(request.Game, Balance.ClubSettings?.UnlockRequired)) return default;
        PlayerCards.Update(request);
        var member = new ClubMemberDetails(request.PlayerId, ClubRole.Member) { Name = request.Game.PlayerState.Name, JoinAt = request.Now };
        return Try(city =>
        {
            var clubs = Open(city);
            if (!MayJoin(clubs, request.PlayerId) || !clubs.Exists(tag) || clubs.Refuses(tag!, request.PlayerId)
                || clubs.GetMembers(tag!).Count >= clubs.Settings.MembersLimit)
                throw new RefusedException("The player cannot join the club.");
            clubs.Open(tag!).Members.Add(member);
            return ((ClubDetails?)clubs.GetDetails(tag!), (ClubMemberDetails?)member);
        });
    }

    public bool Leave(PlayerRequest request)
    {
        var others = Try(city =>
        {
            var clubs = Open(city);
            if (clubs.FindTagOf(request.PlayerId) is not { } tag) throw new RefusedException("The player is not in a club.");
            city.ClubLeavers[request.PlayerId] = request.Now; // only for leaving: players who are kicked, or whose club closes, may join another at once
            if (city.Clubs[tag].Details?.OwnerId != request.PlayerId)
            {
                Remove(city, tag, request.PlayerId);
                return [];
            }
            // A club closes when its owner leaves.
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
                throw new RefusedException("Only the owner can remove members, and cannot remove themselves.");

            if (city.Clubs[tag].Drivers.RemoveAll(driver => driver.Id == memberId) > 0) city.Clubs[tag].Refused.Add(memberId);
            else if (city.Clubs[tag].Members.Exists(member => member.Id == memberId))
            {
                Remove(city, tag, memberId);
                city.Clubs[tag].SentAway[memberId] = request.Now;
            }
            else throw new RefusedException("The club has no such member.");
            return true;
        });
        if (isKicked && Guid.TryParse(memberId, out _)) request.Afterwards(() => TellKicked(memberId));
        return isKicked;
    }

    internal ClubDirectory Open(CityFile city) => new(city, core.Setup.City, Balance.ClubSettings ?? throw new RefusedException("Clubs are disabled: the balance has no club settings."), core.Now);

    /// <summary>Removes a member from a club, together with the workshops and cars that they have in it.</summary>
    private static void Remove(CityFile city, string tag, string playerId)
    {
        var club = city.Clubs[tag];
        club.Members.RemoveAll(member => member.Id == playerId);
        club.NftSlots.RemoveAll(slot => slot.InstallerId == playerId);
        club.CarSlots.RemoveAll(slot => slot.InstallerId == playerId);
    }

    private static bool MayJoin(ClubDirectory clubs, string playerId) => clubs.FindTagOf(playerId) is null && clubs.FindCooldownStart(playerId) is null;

    private static bool IsSame(string name, string other) => name.Equals(other, StringComparison.OrdinalIgnoreCase);

    /// <summary>Notifies a player who was kicked, unless they have joined another club meanwhile.</summary>
    private void TellKicked(string playerId) => core.RetryQueue.Run(() => core.RunForPlayer(playerId, new Cloud.Shared.CallContext(), request =>
    {
        if (request.HasGame && FindTagOf(playerId) is null) request.Raise(new KickedFromClubEvent());
        return true;
    }));

    /// <summary>Returns the details trimmed, with the description in one paragraph; null if they are invalid.</summary>
    private ClubDetails? Normalise(ClubDetails requested)
    {
        var (name, tag, about) = ((requested.Name ?? "").Trim(), (requested.Tag ?? "").Trim().ToUpperInvariant(), (requested.Description ?? "").Trim().ReplaceLineEndings(" "));
        return name.Length >= 3 && PlayerText.Fits(name, 20) && tag.Length is >= 2 and <= 5 && tag.All(char.IsAsciiLetterOrDigit) && PlayerText.Fits(about, MaxDescriptionLength)
            && !(name + about).Any(char.IsControl) && Array.Exists(Balance.ClubIcons, icon => icon.Name == requested.Icon)
            ? new ClubDetails { Name = name, Tag = tag, Description = about, Icon = requested.Icon! }
            : null;
    }

    /// <summary>Makes a change, or returns the default value if it is refused. No payment depends on it, so it is saved later.</summary>
    private T? Try<T>(Func<CityFile, T> change)
    {
        try
        {
            return core.City.ChangeAndSaveLater(core.Now, change);
        }
        catch (RefusedException)
        {
            return default;
        }
    }
}
