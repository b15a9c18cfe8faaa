using QVX.UI;
using QVX.UI.InventoryAmount;
using Vantra;
using Vantra.Ui;
using static QVX.Tools.Gallery;

namespace QVX.Tools;

// Pieces for screens about work on cars and collections.
internal static partial class WidgetPages
{
    [Address("Gallery/Widgets/Workshop")]
    private static SceneObject[] WorkshopPieces()
    {
        UpgradeAvailableView upgrade = new();
        UIWorkshopSlotBusyButton any = new(), looks = new();
        InventoryItemsActivator holdings = new();
        InventoryAmountItem soft = new() { ItemName = "soft", IsAlwaysVisible = false }, hard = new() { ItemName = "hard", IsAlwaysVisible = false };
        var row = Row();
        UIMultiPool list = new() { Templates = { new(row.Get<NFTCarItemView>()!, Build: Row) } };
        var taken = WorkshopSlotView.Build(Place.At(1420, 144, 64, 64));
        var free = WorkshopSlotView.Build(Place.At(1500, 144, 64, 64));
        var locked = WorkshopSlotView.Build(Place.At(1580, 144, 64, 64));
        return FilledPage.Build("workshop pieces", [Aurel, Vixa, Kado], Fill,
            Heading(64, 104, "An upgrade can be paid"), upgrade.Build(Place.At(64, 144, 436, 88)),
            Heading(516, 104, "The car is being worked on"), any.Build(Place.At(516, 144, 436, 88)), looks.Build(Place.At(516, 248, 436, 88)),
            Heading(968, 104, "Only what a price needs"),
            new SceneObject("holdings") { Place.Fill(), holdings, soft.Build(Place.At(968, 144, 232, 48)), hard.Build(Place.At(1216, 144, 184, 48)) },
            Heading(1420, 104, "Places: taken, free, not yet"), taken, free, locked,
            Heading(64, 400, "Collector's cars in a list"),
            new SceneObject("list") { Place.At(64, 440, 1000, 168), list, new Row { Spacing = 16 }, row });

        static SceneObject Row() => new("row") { Place.Size(210, 168), new NFTCarItemView(), new CarTile().Build(Place.Fill()) };

        async Task Fill(DemoPlayer player)
        {
            var work = player.Car(Aurel);
            var next = work.State.AllAvailableToInstallUpgrades.First();
            upgrade.Setup(player.HasAnyAvailableUpgradesForPurchase, static () => { });
            await Services.UserWorkshop.StartUpgrade(work.Id, next.Name);
            foreach (var button in (UIWorkshopSlotBusyButton[])[any, looks])
            {
                button.Init(button == looks ? Cloud.Shared.Workshop.WorkshopSlotType.Customization : null, onTimerCompleted: null);
                button.Repaint();
            }
            holdings.Setup(next.InstallCost);
            foreach (var (place, icon) in ((SceneObject, Icon)[])[(taken, Icon.Workshop), (free, Icon.Plus), (locked, Icon.Lock)]) place.Get<WorkshopSlotView>()!.Repaint(icon);
            list.HideTemplates();
            foreach (var name in (string[])[Vixa, Kado])
            {
                player.Car(name).State.IsTokenized = true;
                list.Get<NFTCarItemView>(0)!.Object.GetAllBelow<CarTile>(includeInactive: true).First().Show(player.Car(name));
            }
        }
    }
}
