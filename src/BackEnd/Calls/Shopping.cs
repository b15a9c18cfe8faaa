using QVX.Cloud.Shared.Calls.Orvane;
using QVX.Cloud.Shared.Game.Helpers;
using QVX.Cloud.Shared.Orvane;
using Server.Data.Orvane;

namespace QVX.BackEnd;

internal sealed class AnswerGetShop : IAnswer<PlayerRequest, GetShopCall, GetShopCallResult>
{
    public GetShopCallResult Answer(PlayerRequest request, GetShopCall call) => Show(request, call.ShopName);

    public static GetShopCallResult Show(PlayerRequest request, string? name)
    {
        var offers = new Shops(request).Find(name);
        return new(ShopWindow.Show(name, offers ?? []), offers is null);
    }
}

internal sealed class AnswerGetDailyShop : IAnswer<PlayerRequest, GetDailyShopCall, GetShopCallResult>
{
    public GetShopCallResult Answer(PlayerRequest request, GetDailyShopCall call) =>
        new Shops(request).IsDaily(call.ShopName) ? AnswerGetShop.Show(request, call.ShopName) : new(ShopWindow.Show(call.ShopName, []), true);
}

internal sealed class AnswerRefreshDailyShop : IAnswer<PlayerRequest, RefreshDailyShopCall, GetShopCallResult>
{
    public GetShopCallResult Answer(PlayerRequest request, RefreshDailyShopCall call)
    {
        if (!new Shops(request).IsDaily(call.ShopName)) return new(ShopWindow.Show(call.ShopName, []), true);
        var isDearer = request.Balance.DailyDeals is { } deals && ShopsHelper.GetDailyDealsRefreshCost(deals, request.Now).Amount > call.Price;
        var isRefreshed = !isDearer && request.Run(new RefreshDailyDealsShopCommand()) is not null;
        return AnswerGetShop.Show(request, call.ShopName) with { IsError = !isRefreshed };
    }
}

internal sealed class AnswerCreateShopOrder : IAnswer<PlayerRequest, CreateShopOrderCall, FinalizeOrderResult>
{
    public FinalizeOrderResult Answer(PlayerRequest request, CreateShopOrderCall call) => new Orders(request).Fill(call.ShopOrder);
}

internal sealed class AnswerGetShopBundleById : IAnswer<PlayerRequest, GetShopBundleByIdCall, GetShopBundleByIdResponse>
{
    public GetShopBundleByIdResponse Answer(PlayerRequest request, GetShopBundleByIdCall call) => new ShopContents(request).FindBundle(call.BundleId);
}

internal sealed class AnswerGetShopBundleByExternalId : IAnswer<PlayerRequest, GetShopBundleByExternalIdCall, GetShopBundleByIdResponse>
{
    public GetShopBundleByIdResponse Answer(PlayerRequest request, GetShopBundleByExternalIdCall call) =>
        new ShopContents(request).FindBundle(call.ExternalBundleId);
}

internal sealed class AnswerGetShopDropTableById : IAnswer<PlayerRequest, GetShopDropTableByIdCall, GetShopDropTableByIdResponse>
{
    public GetShopDropTableByIdResponse Answer(PlayerRequest request, GetShopDropTableByIdCall call) => new ShopContents(request).FindBox(call.DropTableId);
}
