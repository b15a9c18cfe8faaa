using QVX.Cloud.Shared.Calls.Orvane;
using QVX.Cloud.Shared.Game.Helpers;
using QVX.Cloud.Shared.Orvane;
using Server.Data.Orvane;

namespace QVX.BackEnd;

internal sealed class GetShopHandler : ICallHandler<PlayerRequest, GetShopCall, GetShopCallResult>
{
    public GetShopCallResult Handle(PlayerRequest request, GetShopCall call) => Show(request, call.ShopName);

    public static GetShopCallResult Show(PlayerRequest request, string? name)
    {
        var offers = new Shops(request).Find(name);
        return new(ShopWindow.Show(name, offers ?? []), offers is null);
    }
}

internal sealed class GetDailyShopHandler : ICallHandler<PlayerRequest, GetDailyShopCall, GetShopCallResult>
{
    public GetShopCallResult Handle(PlayerRequest request, GetDailyShopCall call) =>
        new Shops(request).IsDaily(call.ShopName) ? GetShopHandler.Show(request, call.ShopName) : new(ShopWindow.Show(call.ShopName, []), true);
}

internal sealed class RefreshDailyShopHandler : ICallHandler<PlayerRequest, RefreshDailyShopCall, GetShopCallResult>
{
    public GetShopCallResult Handle(PlayerRequest request, RefreshDailyShopCall call)
    {
        if (!new Shops(request).IsDaily(call.ShopName)) return new(ShopWindow.Show(call.ShopName, []), true);
        var isDearer = request.Balance.DailyDeals is { } deals && ShopsHelper.GetDailyDealsRefreshCost(deals, request.Now).Amount > call.Price;
        var isRefreshed = !isDearer && request.Run(new RefreshDailyDealsShopCommand()) is not null;
        return GetShopHandler.Show(request, call.ShopName) with { IsError = !isRefreshed };
    }
}

internal sealed class CreateShopOrderHandler : ICallHandler<PlayerRequest, CreateShopOrderCall, FinalizeOrderResult>
{
    public FinalizeOrderResult Handle(PlayerRequest request, CreateShopOrderCall call) => new Orders(request).Fill(call.ShopOrder);
}

internal sealed class GetShopBundleByIdHandler : ICallHandler<PlayerRequest, GetShopBundleByIdCall, GetShopBundleByIdResponse>
{
    public GetShopBundleByIdResponse Handle(PlayerRequest request, GetShopBundleByIdCall call) => new ShopContents(request).FindBundle(call.BundleId);
}

internal sealed class GetShopBundleByExternalIdHandler : ICallHandler<PlayerRequest, GetShopBundleByExternalIdCall, GetShopBundleByIdResponse>
{
    public GetShopBundleByIdResponse Handle(PlayerRequest request, GetShopBundleByExternalIdCall call) =>
        new ShopContents(request).FindBundle(call.ExternalBundleId);
}

internal sealed class GetShopDropTableByIdHandler : ICallHandler<PlayerRequest, GetShopDropTableByIdCall, GetShopDropTableByIdResponse>
{
    public GetShopDropTableByIdResponse Handle(PlayerRequest request, GetShopDropTableByIdCall call) => new ShopContents(request).FindBox(call.DropTableId);
}
