using QVX.Cloud.Shared.Orvane;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using QVX.UI;
using QVX.UI.InventoryTicketStorage;
using Vantra;
using Vantra.Ui;
using static QVX.Tools.Gallery;

namespace QVX.Tools;

internal static partial class WidgetPages
{
    [Address("Gallery/Widgets/Holdings")]
    private static SceneObject[] Holdings()
    {
        UIPrice[] prices = [new(), new(), new(), new(), new()];
        TicketStorageItem[] tickets = [new(), new(), new()];
        ShopItemView[] offers = [new(), new(), new()];
        ImageCustomizeItem[] parts = [new(), new(), new()];
        ShopCustomizeItem[] lines = [new(), new()];
        return FilledPage.Build("holdings", [Aurel, Vixa], Fill,
        [
            new TopWidget().Build("lbl_mycars_title"),
            Heading(64, 116, "Can be paid, too dear, free, none, given"), .. prices.Select((price, i) => price.Build(Place.At(64 + 170 * i, 144, 160, 56))),
            Heading(968, 116, "Tickets: full, some missing, too few"), .. tickets.Select((item, i) => item.BuildPlain(Place.At(968 + 200 * i, 144, 180, 56))),
            Heading(64, 224, "Offers: less than before, too dear, sold out"), .. offers.Select((offer, i) => offer.Build(Place.At(64 + 527 * i, 256, 511, 384))),
            Heading(64, 672, "Parts for a car: chosen, to be bought, installed"),
            .. parts.Select((part, i) => part.Build(Place.At(64 + 226 * i, 704, 210, 168), isNamed: i > 0)),
            Heading(788, 672, "Basket"), .. lines.Select((line, i) => line.Build(Place.At(788, 704 + 76 * i, 380, 68))),
        ]);

        Task Fill(DemoPlayer player)
        {
            var (soft, hard) = (player.Items!.SoftCurrencyItem, player.Items!.HardCurrencyItem);
            player.Wear(Aurel, 64).SetAmount("soft", 1500).SetAmount("hard", 42).SetAmount("ticket_division", 7);
            prices[0].Display(new ItemAmount(soft, 1500));
            prices[1].Display(new ItemAmount(soft, 1501));
            prices[2].Display(new ItemAmount(soft, 0));
            prices[3].Display(ItemAmount.None);
            prices[4].DisplayAmount(soft, 90_000);

            var (division, duel) = (player.Game.GameBalance.GetItem("ticket_division")!, player.Game.GameBalance.GetItem("ticket_duel")!);
            tickets[0].Setup(duel, 1);
            tickets[1].Setup(division, 1);
            tickets[2].Setup(division, 8);

            offers[0].Repaint(Offer("gems-2", "A fistful of gems", hard, 120, new(soft, 1200), original: 1800), TabType.Grid);
            offers[1].Repaint(Offer("tickets-3", "Duels all night", duel, 15, new(hard, 60), isFeatured: true), TabType.Grid);
            offers[2].Repaint(Offer("box-3", "Trunk", null, 1, new(hard, 20), left: 0), TabType.Grid);

            foreach (var (part, picture) in parts.Zip((string[])[Vixa, Kado, Boxen])) part.Picture.LoadFromResources("Icons/Cars/" + picture).Forget();
            parts[0].Repaint("", new ItemAmount(soft, 900), isChosen: true);
            parts[1].Repaint("Street kit", new ItemAmount(soft, 2400));
            parts[2].Repaint("Stock", price: null);
            lines[0].Repaint(CustomizationPart.Spoiler, LocalizationKey.Spoiler, new(soft, 700));
            lines[1].Repaint(CustomizationPart.Smoke, LocalizationKey.Smoke, new(hard, 50));
            return Task.CompletedTask;
        }
    }

    private static ShopItemModel Offer(
        string picture, string text, SerializationData.Balance.Impl.Items.Item? item, int count, ItemAmount price, float original = 0, bool isFeatured = false, int left = 1) => new()
        {
            Description = text, ImageUrl = "Icons/Offers/" + picture, CountItem = item, Count = count, Price = price, IsSoldOut = left == 0,
            CustomData = new ShopItemCustomData { OriginalPrice = original, IsFeatured = isFeatured },
        };

    [Address("Gallery/Widgets/Players")]
    private static SceneObject[] Players()
    {
        string[] names = ["Nova Vale", "Mika Dorn", "Ash", "Lo", "Kite Remo", "Sol Quinn", "Zed", "Élan Ürsa", "光 太郎", "J"];
        UIUserInfo[] players = [.. names.Select(_ => new UIUserInfo())];
        string[] emblems = ["cat", "crown", "midnight", "bolt", "overtake", "piston", "wheel", "chequers", "star", "long_road", "start_lights", "slipstream", "none"];
        UIClubIcon[] icons = [.. emblems.Select(_ => new UIClubIcon())];
        ClubInfoView club = new();
        DistanceVariantItem[] distances = [new(), new(), new(), new()];
        UIParameterSection section = new();
        return FilledPage.Build("players", [Aurel], Fill,
        [
            new TopWidget().BuildForMain(),
            Heading(64, 116, "Players"), .. players.Select((player, i) => player.Build(Place.At(64 + 300 * (i % 5), 148 + 80 * (i / 5), 280, 56))),
            Heading(64, 320, "Emblems of clubs"), .. icons.Select((icon, i) => icon.Build(Place.At(64 + 110 * i, 352, 96, 96))),
            Heading(64, 484, "Club"), club.Build(Place.At(64, 516, 436, 360)),
            Heading(560, 484, "Length of a race"), .. distances.Select((distance, i) => distance.Build(Place.At(570 + 180 * i, 516, 160, 64))),
            Heading(560, 620, "Values"), section.Build(Place.At(560, 652, 500, 240)),
        ]);

        Task Fill(DemoPlayer player)
        {
            player.Game.PlayerState.Name = "Nova Vale";
            foreach (var (info, name) in players.Zip(names)) info.Repaint(name, "");
            var records = player.Game.GameBalance.ClubIcons;
            foreach (var (icon, emblem) in icons.Zip(emblems)) icon.SetIcon(records.FirstOrDefault(record => record.Name.EndsWith("_" + emblem, StringComparison.Ordinal))?.Name);
            club.Repaint(new() { Name = "Torque Union", Tag = "TRQ", Icon = records[0].Name, MembersCount = 14, Level = 3 }, workshopsCount: 2);
            foreach (var (item, distance) in distances.Zip((Distance[])[Distance.Distance18, Distance.Distance14, Distance.Distance12, Distance.Distance1]))
                item.Repaint(distance, distance == Distance.Distance14);
            section.Repaint(LocalizationKey.Upgrade, [new("lbl_level", "12", .6f), new("lbl_members", "8/20", .4f)]);
            return Task.CompletedTask;
        }
    }
}
