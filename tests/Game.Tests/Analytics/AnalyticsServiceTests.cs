using Lanternfold.EventTracker;
using Newtonsoft.Json.Linq;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.IAP;
using QVX.SerializationData.Balance.Impl;
using QVX.UI;
using Vantra;
using static QVX.Tests.NewPlayerGame;

namespace QVX.Tests.Analytics;

/// <summary>The events that the studio receives about a player, as seen by its collector.</summary>
[Collection("alone")]
public sealed class AnalyticsServiceTests : IDisposable
{
    private const string StateKey = "EventContextState";

    private readonly TestCollector _collector = new();
    private readonly NewPlayerGame _game;
    private readonly Advertiser _advertiser = new();

    public AnalyticsServiceTests()
    {
        foreach (var name in AppData.Folder.Names.Where(name => name.Contains(".log", StringComparison.Ordinal))) AppData.Folder.Delete(name);
        AppData.Preferences.Delete(StateKey);
        _game = new();
    }

    public void Dispose()
    {
        Services.Analytics.Shutdown();
        _game.Dispose();
        _collector.Dispose();
    }

    [Fact]
    public void AllEventsOfTheFirstHourArriveOnceAndInOrder()
    {
        Begin();
        _game.BuyFirstCar();
        _game.WinRace();
        WaitFor("race_end");

        _collector.IsAway = true;
        _game.Give("soft", 10_000);
        var car = Player.CurrentCar!;
        _game.Session.Run(Services.UserWorkshop.StartUpgrade(car.Id, car.State.AllAvailableToInstallUpgrades.First().Name));
        _game.Session.Run(70);
        Services.Analytics.Shutdown();
        _collector.IsAway = false;
        _game.Restart();
        Begin();
        WaitForAll();

        var names = _collector.Names.ToList();
        string[] story = ["application_start", "session_start", "tutorial_step_completed", "balance_change", "race_end", "car_upgrade", "session_end", "application_start", "session_start"];
        Assert.Equal(story, story.Aggregate((Found: new List<string>(), At: -1), (told, next) =>
        {
            var at = names.IndexOf(next, told.At + 1);
            Assert.True(at > told.At, $"{next} is missing behind {string.Join(", ", told.Found)} in {string.Join(", ", names)}");
            return ([.. told.Found, next], at);
        }).Found);
        var firstRun = _collector.Events.TakeWhile(evt => (string)evt["event_name"]! != "session_end").Select(evt => (int)evt["event_index"]!).ToArray();
        Assert.Equal(Enumerable.Range(1, firstRun.Length), firstRun);
        Assert.Equal([1, 2], _collector.Events.Select(evt => (int)evt["session_index"]!).Distinct());

        var race = Find("race_end");
        Assert.Equal(("Campaign", "win", "0.00", Player.CurrentCar!.State.ExternalId), ((string)race["game_mode"]!, (string)race["result"]!, (string)race["burnout_result"]!, (string)race["car_id"]!));
        Assert.Equal(("install_started", Player.PlayerId), ((string)Find("car_upgrade")["action"]!, (string)Find("car_upgrade")["user_id"]!));
        Assert.Equal([SingularEvents.BoughtFirstCar], _advertiser.Heard);

        // Nothing personal, and nothing that would allow signing in as the player.
        var everything = string.Join('\n', _collector.Events);
        foreach (var secret in new[] { Services.Server.AuthUser.InternalUserId!, Environment.MachineName, Environment.GetFolderPath(Environment.SpecialFolder.UserProfile) + "/" })
            Assert.DoesNotContain(secret, everything);
    }

    [Fact]
    public void ChangesToACarAreReportedTogetherAndAWonClassAlsoToTheAdvertiser()
    {
        Begin();
        _game.BuyFirstCar();
        var tuned = Player.CurrentCar!.State;
        tuned.GetTuningState(typeof(CarTuningNitroState))!.SetTuningValue(.5f);
        Services.User.ApplyTunings(tuned);
        Services.User.ApplyTunings(tuned); // without a change

        var races = Player.GameBalance.CampaignRaces.Select(race => new CampaignRace(race)).Where(race => race.ClassOrder == 3).Order().ToArray();
        foreach (var (before, race) in new[] { (races[^3], races[^2]), (races[^2], races[^1]) })
        {
            (Player.PlayerState.CampaignProgress.LatestPassedRace, Player.PlayerState.CampaignProgress.CurrentRace) = (before, race);
            Services.User.Execute(new FinishCampaignRaceCommand(true)).ContinueWith(refused => refused.Exception, TaskScheduler.Default); // no such race was driven
        }
        _game.Session.Run(5);
        WaitForAll();

        Assert.Equal("""{"q2z":"75"}""", _collector.Events.Single(evt => (string)evt["event_name"]! == "tuning_setting_updated")["new_settings"]!.ToString(Newtonsoft.Json.Formatting.None));
        Assert.Equal(2, _collector.Names.Count(name => name == "campaign_progress_change"));
        Assert.Equal([SingularEvents.BoughtFirstCar, SingularEvents.LevelBComplete], _advertiser.Heard);
    }

    [Fact]
    public void AReplacedPartIsReportedAsInstalledAndRemoved()
    {
        Customize before = new() { Rim = "disk1" }, after = new() { Rim = "disk2" };
        Assert.Equal([new("Rims", "disk2")], AnalyticsCarCustomize.GetCustomAttributes(before, after));
        Assert.Equal([new("Rims", "disk1")], AnalyticsCarCustomize.GetCustomAttributes(after, before));
        Assert.Empty(AnalyticsCarCustomize.GetCustomAttributes(after, after));
    }

    [Fact]
    public void ABoxIsReportedWithItsContents()
    {
        Begin();
        _game.BuyFirstCar();
        _game.Give("soft", 1000);
        var box = ShopItemModel.FromItem(_game.Session.Run(Services.ShopService.GetRegularShop("boxes"))!.CurrentTab!.Items![0]);
        _game.Session.Run(Services.ShopService.TryBuyItem(box, "boxes", null, null));
        WaitFor("lootbox_purchased");
        Assert.Matches("^\\w+ : \\d+(,\\w+ : \\d+)*$", (string)Find("lootbox_purchased")["prize_list"]!);
    }

    /// <summary>Also holds with purchases from the dealer and the shop among the changes.</summary>
    [Fact]
    public void ThePlayersBalanceIsTheSumOfItsReportedChanges()
    {
        Begin();
        var (coins, tickets) = (Amount("soft"), Amount("ticket_duel"));
        _game.BuyFirstCar();
        _game.Give("hard", 10);
        var offer = _game.Session.Run(Services.ShopService.GetRegularShop("tickets"))!.CurrentTab!.Items!.Select(ShopItemModel.FromItem).Single(offer => offer.ShopId == "shop_tickets_3");
        _game.Session.Run(Services.ShopService.TryBuyItem(offer, "tickets", null, null));
        WaitForAll();
        Assert.Equal((Amount("soft") - coins, Amount("ticket_duel") - tickets), (Sum("soft"), Sum("ticket_duel")));

        decimal Sum(string item) => _collector.Events.Where(evt => (string)evt["event_name"]! == "balance_change" && (string)evt["resource_id"]! == item).Sum(evt => (decimal)evt["amount"]!);
    }

    [Theory]
    [InlineData(119, 0)]
    [InlineData(121, 1)]
    public void APlayerWhoReturnsAfterTwoMinutesStartsANewSession(int seconds, int sessions)
    {
        Begin();
        WaitFor("session_start");
        Input.Feed(new InputEvent(InputKind.FocusLost));
        _game.Session.Run(Services.Analytics.OnApplicationFocus(false));
        _game.Session.Run(seconds); // the game continues in the background
        Input.Feed(new InputEvent(InputKind.FocusGained));
        _game.Session.Run(Services.Analytics.OnApplicationFocus(true));
        WaitForAll();

        Assert.Equal(sessions, _collector.Names.Count(name => name == "session_end"));
        Assert.Equal(1 + sessions, _collector.Names.Count(name => name == "session_start"));
        Assert.Single(_collector.Names, "application_start");
    }

    [Fact]
    public void APurchaseIsReportedToTheStudioAndTheAdvertiser()
    {
        AppData.Preferences.Set(StateKey, "{ no state"); // discarded when the service starts
        Begin();
        var offer = new InAppPurchaseBalance { Name = "gems_1", Price = 1.99m };
        PurchaseEvents.Report(new(new("sku", true, true, 2.19m, "EUR", new()), offer, Success: true, "id", IsTest: false, ""));
        PurchaseEvents.Report(new(null!, offer, Success: false, "", IsTest: false, "no money"));
        WaitFor("iap_purchase_fail");

        Assert.Equal("gems_1 id 1.99 2.19 EUR sku", Own("iap_purchase", "test", "offer_id", "purchase_id", "price_usd", "price_localized", "currency_code", "sku"));
        Assert.Equal("gems_1 1.99 no money", Own("iap_purchase_fail", "offer_id", "price_usd", "price_localized", "currency_code", "sku", "reason"));
        Assert.Equal(["sku False"], _advertiser.Heard);
        Assert.NotNull(Find("iap_purchase")["first_payment_date"]);
    }

    [Theory]
    [InlineData(AppEnvironment.Local, "proxy.example")]
    [InlineData(AppEnvironment.Production, "")]
    public void WithoutACollectorNothingIsSentOrStored(string environment, string host)
    {
        new AnalyticsSettings { ProxyHost = host, CollectorHost = host }.Begin(Services.Analytics, environment);
        _game.BuyFirstCar();

        Assert.IsType<EventException.SetupPending>(EventTracker.Flush().Exception!.InnerException);
        Assert.DoesNotContain(AppData.Folder.Names, name => name is "events.log" or "snowplow.log");
    }

    private void Begin()
    {
        var remote = new ConfluentRestRemoteOptions("zelt_dev", "", null, _collector.Host, secure: false);
        Services.Set<IAnalyticsService>(new AnalyticsService(_advertiser).AddService(new YkAnalyticsService(remote, _game.Session.Time)));
        _game.Session.Run(Services.Analytics.Init());
    }

    /// <summary>Waits for all events: they arrive in order, and this is the last one.</summary>
    private void WaitForAll()
    {
        Services.Analytics.TrackYk("last", null);
        WaitFor("last");
    }

    private void WaitFor(string name) => TestWait.Until(() => _collector.Names.Contains(name), _game.Session.Step);

    private JObject Find(string name) => _collector.Events.First(evt => (string)evt["event_name"]! == name);

    private string Own(string name, params string[] attributes) => string.Join(' ', attributes.Select(attribute => Find(name)[attribute]).Where(value => value is not null));

    private sealed class Advertiser : IAttribution
    {
        public List<string> Heard { get; } = [];

        public void Start(string userId) { }
        public void Track(string eventName, IReadOnlyDictionary<string, object>? arguments) => Heard.Add(eventName);
        public void TrackPurchase(StoreProduct product, IReadOnlyDictionary<string, object> arguments) => Heard.Add($"{product.Id} {arguments["test"]}");
    }
}
