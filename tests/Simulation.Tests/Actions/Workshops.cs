/*
 * Lets simulated players work on cars and manage the workshops of a club. Upgrade, Repair and
 * Paint each hand StartJob a function that prices the job, lists the expected changes and returns
 * the call that starts it; StartJob picks the workshop and the car. StartJob, Skip and Buy add
 * what they expect to action.Transactions before they make the call that charges the player.
 * Install and Remove share ChangeClubWorkshop, which picks one of the tokens that FindWorkshops
 * returns.
 */
using Q2X;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Game.Helpers;
using QVX.Cloud.Shared.Orvane;
using QVX.Cloud.Shared.Workshop;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using QVX.UI;
using SharedClient;

namespace QVX.Simulation;

/// <summary>Jobs on cars, at home and in the club, and the workshops that a club's owner installs.</summary>
internal static class Workshops
{
    public static readonly ActionType[] Actions =
    [
        new("upgrades a car", 4, Upgrade), new("repairs a car", 4, Repair), new("paints a car", 3, Paint), new("wears a car out", 2, WearOut), new("skips a job's timer", 4, Skip),
        new("buys a workshop", 1, Buy), new("installs a workshop in the club", 2, Install), new("removes a workshop from the club", 2, Remove),
    ];

    private static Task<bool?> Upgrade(PlayerAction action) => StartJob(action, WorkshopSlotType.Upgrade, static (action, car, workshop) =>
    {
        // Without an upgrade to install, null makes StartJob return false before it expects or
        // starts anything.
        if (car.State.AllAvailableToInstallUpgrades.ToArray() is not { Length: > 0 } upgrades) return null;
        var upgrade = action.Pick(upgrades);
        return (upgrade.InstallCost, [new(Ledger.NamePart(car.State, upgrade), 1, 1)], () => workshop.StartUpgrade(car.Id, upgrade.Name));
    });

    private static Task<bool?> Repair(PlayerAction action) => StartJob(action, WorkshopSlotType.Maintenance, static (action, car, workshop) =>
    {
        var kind = action.Pick([MaintenanceType.Free, MaintenanceType.Paid]);
        var repair = Services.Balance.GetMaintenanceForType(kind);
        var (wear, price) = (Ledger.GetWear(car.State), MaintenanceHelper.GetMaintenanceCost(car.State, repair));
        // The wear that the service leaves, less the present wear: restoring to 0.75 leaves 25, so
        // a car with a wear of 40 changes by -15.
        var wearChange = (decimal)(1 - repair.RestoreToPercentage) * 100 - wear;
        // Allows for ten more points of wear at the present price per point, but at least 20: a
        // price of 120 for a wear of 40 allows 30 more, a price of 40 allows 20. The inner Max
        // keeps a car without wear from dividing by zero.
        if (action.Player.HasMetRival || Races.IsOn(action.Player)) action.Transactions.Add(new("wear by a race in the meantime, up to a tenth of the car", new Entry("soft", -Math.Max(20, 10 * price.Amount / Math.Max(1, wear)), 0)));
        // May give back anything from nothing to the whole price.
        if (car.State.DurabilityState.IsInMaintenance) action.Transactions.Add(new("the end of the previous service in the meantime, which lowers the price", new Entry("soft", 0, price.Amount)));
        return (new(price), [new(Ledger.NameWear(car.State), wearChange, wearChange)], () => workshop.StartMaintenance(car.Id, kind));
    });

    private static Task<bool?> Paint(PlayerAction action) => StartJob(action, WorkshopSlotType.Customization, static (action, car, workshop) =>
    {
        // Draws from 0 to FFFFFF and pads to six digits, so 255 becomes #0000FF.
        var look = car.State.Customization with { PaintColor = $"#{action.Random.Next(0x1000000):X6}" };
        var price = Services.Balance.CustomizePrices.First(price =>
            price.CarClass == car.State.Balance.CarClass && price is { CustomizationPart: CustomizationPart.CustomColors, CustomizationVariantName: "" });
        // A car that was never painted has no old colour to lose, hence 0 instead of -1.
        var previousColour = car.State.Customization.PaintColor is null ? 0 : -1;
        return (new(price.Price), [new(Ledger.NamePaint(car.State, look), 1, 1), new(Ledger.NamePaint(car.State, car.State.Customization), previousColour, previousColour)], () => workshop.StartCustomization(car.Id, look));
    });

    private static async Task<bool?> WearOut(PlayerAction action)
    {
        var cars = Services.User.Game.Cars.Where(static car => car.FindJobSlot(Services.GetTime()) is null).ToArray();
        if (cars is []) return false;
        var car = action.Pick(cars);
        // The factor is at least 0 and below 1, so durability does not rise: 80 with a factor of
        // 0.5 becomes 40.
        await Services.User.Execute(new AdminSetDurabilityCommand(car.State.DurabilityState.DurabilityPercentage * action.Random.NextDouble(), car.Id, ""));
        return true;
    }

    /// <param name="prepare">Returns the price outside of clubs, the expected changes, and how to start the job; null when there is nothing to do.</param>
    private static async Task<bool?> StartJob(PlayerAction action, WorkshopSlotType kind,
        Func<PlayerAction, CarStateObject, IWorkshopService, (ItemArray Cost, Entry[] Results, Func<Task<WorkshopSlotPlaceResult>> Start)?> prepare)
    {
        // Members of a club use its workshop about half of the time, and their own otherwise.
        var workshop = Services.Club.Exist && action.Random.Next(2) == 0 ? Services.Club.ClubWorkshopService : Services.UserWorkshop;
        await workshop.AwaitInit();
        // About one car in eight passes unchecked, so that jobs are also tried on cars that are
        // busy or have no wear. The others must have no job and, for maintenance, some wear.
        var cars = Services.User.Game.Cars.Where(car => action.Random.Next(8) == 0 || car.FindJobSlot(Services.GetTime()) is null && (kind != WorkshopSlotType.Maintenance || Ledger.GetWear(car.State) > 0)).ToArray();
        if (cars is [] || prepare(action, action.Pick(cars), workshop) is not var (cost, results, start)) return false;
        // Multiply works in place, and cost may be the upgrade's own InstallCost, so the modifier
        // is applied to a new array.
        ItemArray shown = [.. cost];
        // With a modifier of 0.8, a price of 100 is shown as 80, and the club may then take
        // between 40 and 80. At home, exactly 100 is expected.
        if (workshop is ClubWorkshopService club) shown.Multiply(club.GetModifiers(kind).CostModifier);
        // Nobody pays more than they were shown. A club's workshop may have become cheaper in the meantime.
        action.Transactions.Add(new($"{kind}, {workshop.WorkshopType}", [.. results, .. shown.Select(price => new Entry(price.ItemName, -price.Amount, workshop is ClubWorkshopService ? -price.Amount / 2 : -price.Amount))]));
        // The job starts only here, once its price is among the expected transactions. Any result
        // but Placed counts as false.
        return await start() == WorkshopSlotPlaceResult.Placed;
    }

    private static async Task<bool?> Skip(PlayerAction action)
    {
        // Read once, so that both prices below count from the same moment.
        var now = Services.GetTime();
        // OfType drops the nulls of cars that hold no slot.
        var jobs = Services.User.Game.Cars.Select(static car => TimersSkipHelper.GetCarHeldSlot(car.Id)).OfType<WorkshopSlot>().ToArray();
        if (jobs is []) return false;
        var job = action.Pick(jobs);
        var (most, least) = (PriceAfter(TimeSpan.Zero), PriceAfter(TimeSpan.FromSeconds(90))); // the price falls while a stalled network holds up the call
        action.Transactions.Add(new("skipping a job's timer", new Entry(most.ItemName, -most.Amount, -least.Amount)));
        return await TimerSkip.End(job);

        // A job with ten minutes left is priced for 600 seconds, and for 510 after a wait of 90.
        ItemAmount PriceAfter(TimeSpan wait) => SharedTimersSkipHelper.GetSkipCost(job.HoldUntil - now - wait, Services.Balance.TimersSkipBalance);
    }

    private static async Task<bool?> Buy(PlayerAction action)
    {
        if (await Services.ShopService.GetRegularShop("club") is not { CurrentTab.Items: { Length: > 0 } offers }) return false;
        var offer = ShopItemModel.FromItem(action.Pick(offers));
        action.Transactions.Add(new("a workshop", [new(offer.Price.ItemName, -offer.Price.Amount, -offer.Price.Amount), new(offer.ShopId!.Replace("shop_club_", ""), 1, 1), .. Transaction.Count(MissionTriggerType.BuyAnyItem).Entries]));
        // Stays null unless the shop calls back.
        bool? isBought = null;
        await Services.ShopService.TryBuyItem(offer, "club", _ => isBought = true, null);
        // Without the callback, an offer that can no longer be bought is a plain false; one that
        // still can leaves the outcome open as null.
        return isBought ?? (Services.ShopService.CanBuy(offer) ? null : false);
    }

    /// <summary>Buys a workshop first if the club's owner has none left.</summary>
    private static async Task<bool?> Install(PlayerAction action)
    {
        // Checked before buying, so that nobody pays for a workshop that they may not install.
        if (!Clubs.IsOwner) return false;
        // False also stands for having needed none, since a workshop was already there.
        var isBought = await FindWorkshops(isLocked: false) is [] ? await Buy(action) : false;
        var isInstalled = await ChangeClubWorkshop(action, isLocked: false, static async (workshop, token) =>
            await workshop.InstallNftWorkshop(token.InventoryItemId!, token.ItemId!) == NftWorkshopInstallResult.Installed);
        // If a purchase succeeded or is open but nothing was installed, the answer is null,
        // because the action may still have changed something. If nothing was bought, the result
        // of the installation stands.
        return isBought != false && isInstalled != true ? null : isInstalled;
    }

    private static Task<bool?> Remove(PlayerAction action) => ChangeClubWorkshop(action, isLocked: true, static async (workshop, token) =>
        await workshop.EraseNftWorkshop(token.InventoryItemId!, token.ItemId!) == NftWorkshopEraseResult.Erased);

    private static async Task<bool?> ChangeClubWorkshop(PlayerAction action, bool isLocked, Func<IWorkshopService, OrvaneItem, Task<bool>> change)
    {
        if (!Clubs.IsOwner) return false;
        var tokens = await FindWorkshops(isLocked);
        if (tokens is []) return false;
        var isDone = await change(Services.Club.ClubWorkshopService, action.Pick(tokens));
        // Refreshes the client's view of the club's workshop, also when the change was refused.
        await Services.Club.UpdateCurrentClubWorkshop();
        return isDone;
    }

    /// <param name="isLocked">Whether to return those that are installed in the club.</param>
    private static async Task<OrvaneItem[]> FindWorkshops(bool isLocked)
    {
        // Fetches the inventory anew at each call, so that Install finds a token that Buy has just
        // brought.
        await Services.NftInventory.Update();
        return [.. Services.NftInventory.Items!.Where(token => token.ItemClass == "Workshop" && token.Locked == isLocked)];
    }
}
