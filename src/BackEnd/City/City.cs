namespace QVX.BackEnd;

/// <summary>Data that players share: users, cards and clubs. Chat and duels change often, so they have files of their own.</summary>
internal sealed class City(StateArchive archive, Action<CityFile> prepare) : SharedFile<CityFile>(archive, "city", prepare)
{
    public void ChangeCard(string playerId, DateTime now, Action<PlayerCard> change) => ChangeAndSaveLater(now, city =>
    {
        if (!city.Cards.TryGetValue(playerId, out var card)) city.Cards.Add(playerId, card = new PlayerCard());
        change(card);
    });

    /// <summary>Copies cards shallowly, since their members are never modified in place. Thousands of cards take about a millisecond.</summary>
    protected override CityFile Copy(CityFile city) => city with
    {
        Users = city.Users.ToDictionary(user => user.Key, user => user.Value.ToList()),
        Readmitted = new(city.Readmitted),
        Accounts = new(city.Accounts),
        Cards = city.Cards.ToDictionary(card => card.Key, card => card.Value with { }),
        Clubs = DeepCopy.Of(new CityFile { Clubs = city.Clubs }).Clubs,
        ClubLeavers = new(city.ClubLeavers),
    };
}
