namespace QVX.BackEnd;

/// <summary>What players have in common: users, cards, clubs. What changes with every word or every duel has files of its own.</summary>
internal sealed class City(StateArchive archive, Action<CityFile> prepare) : SharedFile<CityFile>(archive, "city", prepare)
{
    public void ChangeCard(string playerId, DateTime now, Action<PlayerCard> change) => ChangeSoon(now, city =>
    {
        if (!city.Cards.TryGetValue(playerId, out var card)) city.Cards.Add(playerId, card = new PlayerCard());
        change(card);
    });

    /// <summary>Of thousands of cards, which are never changed in their depth, in a millisecond.</summary>
    protected override CityFile Copy(CityFile city) => city with
    {
        Users = city.Users.ToDictionary(user => user.Key, user => user.Value.ToList()),
        Readmitted = new(city.Readmitted),
        Accounts = new(city.Accounts),
        Cards = city.Cards.ToDictionary(card => card.Key, card => card.Value with { }),
        Clubs = Copies.Of(new CityFile { Clubs = city.Clubs }).Clubs,
        ClubLeavers = new(city.ClubLeavers),
    };
}
