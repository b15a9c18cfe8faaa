namespace QVX.BackEnd;

/// <summary>What players have in common: users, cards, clubs. What changes with every word or every duel has files of its own.</summary>
internal sealed class City(StateArchive archive, Action<CityFile> prepare) : SharedFile<CityFile>(archive, "city", prepare)
{
    public void ChangeCard(string playerId, DateTime now, Action<PlayerCard> change) => ChangeSoon(now, city =>
    {
        if (!city.Cards.TryGetValue(playerId, out var card)) city.Cards.Add(playerId, card = new PlayerCard());
        change(card);
    });

    protected override void Keep(CityFile broken, CityFile loaded) => loaded.Cards = broken.Cards;
}
