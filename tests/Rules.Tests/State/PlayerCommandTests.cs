using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Orvane;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl.Items;
using QVX.SerializationData.Items;
using static QVX.Tests.State.TestBalance;

namespace QVX.Tests.State;

public class PlayerCommandTests
{
    private static readonly ItemAmount Ghost = Of(new CurrencyItem("ghost"), 5);

    public static TheoryData<string, Func<TestGame, Command>, string> Commands => new()
    {
        { "another car", game => { game.AddCar("swift", "swift"); return new PlayerSelectCarCommand("swift"); }, "SelectedCarId swift" },
        { "somebody else's car", _ => new PlayerSelectCarCommand("ghost"), "refused" },
        { "a lesson", _ => new PlayerFinishTutorialCommand("shift"), "TutorialSteps[0] shift" },
        { "a lesson again", game => { game.Player.TutorialSteps.Add("shift"); return new PlayerFinishTutorialCommand("shift"); }, "refused" },
        { "a lesson with a name without end", _ => new PlayerFinishTutorialCommand(new('a', 1000)), "refused" },
        { "more than can be stored", _ => new InboxAddItemsCommand([Of(Soft, 1e20m)], "id", "test"), "soft 999999999999999" },
        { "all lessons anew", game => { game.Player.TutorialSteps.Add("shift"); return new PlayerResetTutorialCommand(); },
            "- TutorialSteps[0] shift" },
        { "a wet half mile", _ => new TestDriveSettingsState.TestDriveSettingsChangedCommand(Distance.Distance12, false, Surface.WET_ASPHALT, true),
            "TestDriveSettings.Distance 1 | TestDriveSettings.HasBurnout False | TestDriveSettings.RaceSurface 1 | "
            + "TestDriveSettings.IsManualStart True" },
        { "an account", _ => new PlayerState.UpdateOrvaneAccountCommand(new OrvaneAccount("ann", ""), new OrvanePlayerState { Name = "Ann" }),
            "PlayerContext.OrvaneAccount.AnonymousId ann | OrvanePlayer.displayName Ann | OrvanePlayer.IsDummy False" },

        { "a gift", _ => new InboxAddItemsCommand([Of(Soft, 5), Of(Hard, 1)], "id", "test"), "soft 105 | hard 11" },
        { "no gift", _ => new InboxAddItemsCommand([], "id", "test"), "" },
        { "a gift of unknown things", _ => new InboxAddItemsCommand([Of(Soft, 5), Ghost], "id", "test"), "refused" },
        { "more taken than there is", _ => new InboxAdjustCurrencyCommand("id", Of(Soft, -500), "test"), "- soft 100" },
        { "a club", _ => new InboxCreateClubCommand("id", "test"), "soft 40" },
        { "a club without the money", game => { game.Hold(Soft, 59); return new InboxCreateClubCommand("id", "test"); }, "refused" },
        { "a club where there are none",
            game => { game.Balance.Game.AllClubSettings = []; return new InboxCreateClubCommand("id", "test"); }, "refused" },

        { "new deals at noon",
            game => { game.Pass(TimeSpan.FromHours(12)); game.Player.ShopState.PurchasedItems.Add("rims"); return new RefreshDailyDealsShopCommand(); },
            "- Shop.PurchasedItems[0] rims | hard 7 | Shop.DailyDealsShopOffset 1" },
        { "new deals without the money", game => { game.Hold(Hard, 4); return new RefreshDailyDealsShopCommand(); }, "refused" },
        { "new deals where there are none", game => { game.Balance.Game.DailyDeals = null; return new RefreshDailyDealsShopCommand(); }, "refused" },
        { "a limited offer", _ => new IncrementLimitedPurchaseCommand("starter"), "Shop.LimitedPurchases[0] starter" },
        { "a limited offer without a name", _ => new IncrementLimitedPurchaseCommand(""), "refused" },
        { "an order", _ => new ShopItemPurchasedCommand(["rims", "rims"]), "Shop.PurchasedItems[0] rims | Shop.PurchasedItems[1] rims" },
        { "a purchase for money", _ => new PurchaseProductCommand(new(), "coins", "coins_1", "EUR", 1.99m, 2), "" },

        { "money from the staff", _ => new AdminAdjustCurrencyCommand(Of(Soft, 5), "test"), "soft 105" },
        { "unknown things from the staff", _ => new AdminAdjustCurrencyCommand(Ghost, "test"), "refused" },
        { "a name", _ => new AdminChangeUserNameCommand("Ann", "test"), "Name Ann" },
        { "an empty name", _ => new AdminChangeUserNameCommand("   ", "test"), "refused" },
        { "a rating", _ => new AdminChangeUserEloRatingCommand(1200, "test"), "EloRating 1200" },
        { "wear in units", _ => new AdminSetDurabilityCommand(50, TestGame.CarId, "test"), "Durability.DurabilityPercentage 0.5" },
        { "wear in units and as a fraction", _ => new AdminSetDurabilityCommand(TestGame.CarId, "test", 50, 0.25f),
            "Durability.DurabilityPercentage 0.25" },
        { "a tomorrow",
            game => { game.Player.MissionsState.Add(MissionProgressState.Create("win_3", game.Now.AddDays(3))); return new AdminSkipDailyEventsCommand(1, "test"); },
            "Missions.Missions[0].validUntil 2.00:00:00" },
    };

    [Theory, MemberData(nameof(Commands))]
    public void ACommandChangesExactlyWhatIsListed(string name, Func<TestGame, Command> command, string changes) => TestGame.Expect(name, command, changes);

    [Fact]
    public void AMissingListOfChangesIsReadAsAnEmptyOne()
    {
        var sent = Serializer.SerializeToJson(new PlayerSelectCarCommand(TestGame.CarId)).Replace("\"DirtyObjects\":[]", "\"DirtyObjects\":null");
        Assert.Equal("", new TestGame().Run(Serializer.DeserializeFromJson<PlayerSelectCarCommand>(sent)!));
    }

    [Fact]
    public void TicketsRegenerateEvenIfMoreWereTakenThanThereWere()
    {
        var game = new TestGame().Hold(Ticket, 5);
        game.Pass(TimeSpan.FromHours(2)); // nothing regenerates while the storage is full
        game.Run(new InboxAdjustCurrencyCommand("id", Of(Ticket, -9), "test"));
        game.Pass(TimeSpan.FromHours(1));

        Assert.Equal(1, game.Context.Inventory.GetAmount(Ticket));
    }
}
