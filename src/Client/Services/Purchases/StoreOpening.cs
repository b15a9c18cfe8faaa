using Vantra;

namespace QVX.IAP;

public static class StoreOpening
{
    private const int MaxAttempts = 10;

    extension(ServerData server)
    {
        /// <summary>Connects to the platform's store for the player, if there is one.</summary>
        public void InitPurchases()
        {
            if (Services.Find<IStore>() is { } store && Services.User.Id is { } player)
                Services.Set<IIapEntryPoint>(new InAppPurchasesLifecycle(player, server.GameBalance, MaxAttempts, store, AppData.Preferences));
        }
    }
}
