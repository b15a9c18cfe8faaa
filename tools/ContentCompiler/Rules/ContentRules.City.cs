/*
 * Checks the city's records: drivers, rivals, clubs, seasons, shop offers, boxes and tokens.
 * CheckCity is the entry point and runs the general record checks before the others, which rely on
 * required members being present. City records refer to each other and to the game by name, so
 * most checks resolve a name, either with Find in the city's database or in the GameBalance that
 * is passed along.
 */
using System.Text.RegularExpressions;
using Balance;
using QVX.BackEnd;
using QVX.Cloud.Shared.Orvane;
using QVX.Cloud.Shared.Workshop;
using QVX.SerializationData.Balance;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Content;

public sealed partial class ContentRules
{
    /// <summary>
    /// AB1 passes; A is too short, and ab has small letters.
    /// </summary>
    [GeneratedRegex("^[A-Z0-9]{2,5}$")]
    private static partial Regex ClubTag { get; }

    /// <summary>
    /// Works on a ContentRules of its own over the city's database, while errors go to the
    /// collection of the caller.
    /// </summary>
    public static void CheckCity(BalanceDatabase city, GameBalance balance, Func<IBalance, Place> placeOf, ContentErrors errors)
    {
        var rules = new ContentRules(city, placeOf, errors);
        rules.CheckRecords();
        // Later checks read members such as driver.Car without testing them for null, so they may
        // run only after CheckRecords found them present. Errors that were in the collection
        // before the call also end the check here.
        if (!errors.IsEmpty) return;

        rules.CheckDrivers(balance);
        rules.CheckClubs(balance);
        rules.CheckSeasons();
        rules.CheckOffers(balance);
        rules.CheckBoxes(balance);
        rules.CheckTokens();
    }

    private void CheckDrivers(GameBalance balance)
    {
        foreach (var driver in _database.GetAll<Driver>())
        {
            var car = Array.Find(balance.Cars, car => car.Name == driver.Car);
            Require(car is not null, driver, $"there is no car {driver.Car}");
            // Passes when the car is unknown, so that one wrong name gives one error and not two.
            Require(car is null || car.CarClass.Name == driver.CarClass, driver, $"{driver.Car} is of class {car?.CarClass.Name}");
            Require(driver.Skill is >= 0 and <= 1, driver, "Skill must be between 0 and 1");
            // A driver may be without a club, but a club that is named must exist.
            Require(driver.Club is null || Find<Club>(driver.Club) is not null, driver, $"there is no club {driver.Club}");
            Require(!Guid.TryParse(driver.Name, out _), driver, "its name must not be a GUID, which is the id of a player");
        }
        // A rival links a campaign race, found by the rival's own name, to a driver. Both must
        // agree on the car, or the opponent in the race would not drive what the driver is listed
        // with.
        foreach (var rival in _database.GetAll<Rival>())
        {
            var race = Array.Find(balance.CampaignRaces, race => race.Name == rival.Name);
            var driver = Find<Driver>(rival.Driver);
            Require(race is not null, rival, "there is no such campaign race");
            Require(driver is not null, rival, $"there is no driver {rival.Driver}");
            Require(race is null || driver is null || race.Opponent.Car.Name == driver.Car, rival, $"{rival.Driver} does not drive {race?.Opponent.Car.Name}");
        }
    }

    private void CheckClubs(GameBalance balance)
    {
        var clubs = _database.GetAll<Club>();
        foreach (var club in clubs)
        {
            Require(ClubTag.IsMatch(club.Tag), club, $"the Tag {club.Tag} must have 2 to 5 capital letters or digits");
            // The count includes the club itself, so 1 means unique, and clubs that share a Tag
            // are each reported.
            Require(clubs.Count(other => other.Tag == club.Tag) == 1, club, $"another club has the Tag {club.Tag}");
            Require(balance.ClubIcons.Any(icon => icon.Name == club.Emblem), club, $"there is no emblem {club.Emblem}");
            // Fails for an unknown Leader as well as for one in another club or in none, since the
            // missing Club is then null.
            Require(Find<Driver>(club.Leader)?.Club == club.Name, club, $"its Leader {club.Leader} is not a member");
        }
    }

    private void CheckSeasons()
    {
        var seasons = _database.GetAll<Season>();
        RequireGapless(seasons, season => season.SeasonNum);
        foreach (var season in seasons)
        {
            // The first record is the measure for all others. It is not read if there are no
            // seasons, because the loop then has no turns.
            Require(season.Duration == seasons[0].Duration && season.Duration > TimeSpan.Zero, season, "all seasons must have the same Duration");
            // With a Duration of 30 days, season 3 must start 60 days after the first record. That
            // record must itself be season 1, for only then is nothing added to its own StartDate.
            Require(season.StartDate == seasons[0].StartDate + (season.SeasonNum - 1) * season.Duration, season, "must start when the previous one ends");
        }
    }

    private void CheckOffers(GameBalance balance)
    {
        var tabs = _database.GetAll<ShopTab>();
        var offers = _database.GetAll<ShopOffer>();
        // Tabs and offers are checked both ways: a shop in a tab needs an offer, and below, the
        // shop of an offer needs a tab.
        foreach (var tab in tabs)
            foreach (var shop in tab.Shops)
                Require(offers.Any(offer => offer.Shop == shop), tab, $"the shop {shop} has no offers");

        foreach (var offer in offers)
        {
            Require(tabs.Any(tab => tab.Shops.Contains(offer.Shop)), offer, $"no tab contains the shop {offer.Shop}");
            Require(balance.GetItem(offer.Currency) is not null, offer, $"there is no item {offer.Currency}");
            Require(offer.Price > 0, offer, "needs a Price");
            // After is optional and names a campaign race.
            Require(offer.After is null || balance.CampaignRaces.Any(race => race.Name == offer.After), offer, $"there is no race {offer.After}");
            Require(offer.Type == ShopItemType.Bundle ? offer.Gives.Length > 0 : offer.Gives.Length == 1, offer, "must give exactly one thing, or at least one if it is a Bundle");
            // A Container hands out boxes, so its gift must name a ShopBox. Gifts of the other
            // types must be an item or a token.
            foreach (var gift in offer.Gives)
                Require(offer.Type == ShopItemType.Container ? Find<ShopBox>(gift.Name) is not null : IsGift(gift, balance), offer, $"{gift.Name} cannot be given by an offer of the Type {offer.Type}");
        }
    }

    private void CheckBoxes(GameBalance balance)
    {
        var entries = _database.GetAll<ShopBoxEntry>();
        // A box with a Count of 3 needs at least three entries of its own.
        foreach (var box in _database.GetAll<ShopBox>())
            Require(box.Count > 0 && box.Count <= entries.Count(entry => entry.Box == box.Name), box, "needs a Count, and at least as many entries");
        foreach (var entry in entries)
        {
            Require(Find<ShopBox>(entry.Box) is not null, entry, $"there is no box {entry.Box}");
            Require(entry.Weight > 0, entry, "needs a Weight");
            // The pattern matches only a single gift and names it for IsGift. An empty list or a
            // second gift fails.
            Require(entry.Gives is [var gift] && IsGift(gift, balance), entry, "must give exactly one item or token");
        }
    }

    private void CheckTokens()
    {
        foreach (var token in _database.GetAll<Token>())
        {
            var isWorkshop = token.ItemClass == "Workshop";
            Require(isWorkshop || token.ItemClass == "Spark Plug", token, $"ItemClass {token.ItemClass} is neither Workshop nor Spark Plug");
            Require(Enum.TryParse<NftWorkshopRarity>(token.Rarity, out _), token, $"there is no Rarity {token.Rarity}");
            // Applies to workshops alone: a Spark Plug may have arrays of any length.
            Require(!isWorkshop || new[] { token.Slots, token.Speed, token.Cost }.All(values => values.Length == 3), token, "a workshop needs three Slots, Speed and Cost");
        }
    }

    /// <summary>
    /// Names are looked up among the game's items first and then among the city's tokens; the
    /// Amount must be above 0.
    /// </summary>
    private bool IsGift(Gift gift, GameBalance balance) => gift.Amount > 0 && (balance.GetItem(gift.Name) is not null || Find<Token>(gift.Name) is not null);

    /// <summary>
    /// Compares names exactly, including case, and gives null if there is no match.
    /// </summary>
    private T? Find<T>(string name) where T : class, IBalance => Array.Find(_database.GetAll<T>(), record => record.Name == name);
}
