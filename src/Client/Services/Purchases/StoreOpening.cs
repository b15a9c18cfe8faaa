using Vantra;

namespace QVX.IAP;

public static class StoreOpening
{
    private const int MostAttempts = 10;

    extension(ServerData server)
    {
        /// <summary>Opens the store of the platform for the player, where there is one.</summary>
        public void InitPurchases()
        {
            if (Services.Find<IStore>() is { } store && Services.User.Id is { } player)
                Services.Set<IIapEntryPoint>(new InAppPurchasesLifecycle(player, server.GameBalance, MostAttempts, store, AppData.Preferences));
        }
    }
}
