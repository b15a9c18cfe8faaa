using QVX.Cloud.Shared.Orvane;

namespace QVX.BackEnd;

/// <summary>Describes the contents of offers and boxes, with their drop weights.</summary>
internal sealed class ShopContents(PlayerRequest request)
{
    private readonly Prices _prices = new(request.Game, request.Core.Setup.City);

    private CityContent City => request.Core.Setup.City;

    /// <param name="id">The id of any offer; that of a daily deal may include its day.</param>
    public GetShopBundleByIdResponse FindBundle(string? id)
    {
        var name = id?.Split('@')[0];
        if (City.ShopOffers.FirstOrDefault(offer => offer.Name == name) is not { } offer) return new() { IsValid = false };

        var gifts = _prices.Scale(offer.Gives);
        return new()
        {
            IsValid = true,
            Bundle = new Bundle { Id = id, ExternalId = offer.Name, DisplayName = offer.TitleId },
            Items = [.. gifts.Where(IsToken).Select(gift => ShowToken(gift, offer.Name))],
            VirtualCurrencyItems = [.. gifts.Where(IsItem).Select(gift => ShowItem(gift))],
            DropTables = [.. City.ShopBoxes.Where(box => gifts.Any(gift => gift.Name == box.Name)).Select(Show)],
            Containers = [],
            Bundles = [],
        };
    }

    public GetShopDropTableByIdResponse FindBox(string? name)
    {
        if (City.ShopBoxes.FirstOrDefault(box => box.Name == name) is not { } box) return new() { IsValid = false };

        var entries = City.ShopBoxEntries.Where(entry => entry.Box == name).Select(entry => (Gift: _prices.Scale(entry.Gives)[0], entry.Weight)).ToArray();
        return new()
        {
            IsValid = true,
            DropTable = Show(box),
            Items = [.. entries.Where(entry => IsToken(entry.Gift)).Select(entry => ShowToken(entry.Gift, box.Name, entry.Weight))],
            VirtualCurrencyItems = [.. entries.Where(entry => IsItem(entry.Gift)).Select(entry => ShowItem(entry.Gift, entry.Weight))],
            Containers = [],
            DropTables = [],
            Bundles = [],
        };
    }

    private bool IsToken(Gift gift) => City.FindToken(gift.Name) is not null;
    private bool IsItem(Gift gift) => request.Balance.GetItem(gift.Name) is not null;

    private static DropTable Show(ShopBox box) => new() { Id = box.Name, ExternalId = box.Name, DisplayName = $"shop_{box.Name}", Count = box.Count };

    private DropTableItem ShowToken(Gift gift, string parent, int weight = 0) => new()
    {
        Id = gift.Name,
        ExternalId = gift.Name,
        ParentId = parent,
        DisplayName = City.FindToken(gift.Name)!.TitleId,
        Count = gift.Amount,
        MaxCount = gift.Amount,
        Weight = weight,
    };

    private static VirtualCurrencyItem ShowItem(Gift gift, int weight = 0) =>
        new() { Id = gift.Name, CurrencyCode = gift.Name, DisplayName = gift.Name, Amount = gift.Amount, Weight = weight };
}
