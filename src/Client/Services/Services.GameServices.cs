using Q2X;

namespace QVX;

public static partial class Services
{
    /// <summary>
    /// Creates the services that keep data of the player. They subscribe to <see cref="User"/>, so it must exist before, and the
    /// player must not sign in earlier.
    /// </summary>
    internal static void MakeGameServices()
    {
        Set(new ClubData());
        Set<IPvpDuelsData>(new PvpDuelsData());
        Set(new DealerData());
        Set(new NftInventoryData());
        Set<IWorkshopService>(new UserWorkshopService());
        Set(new ShopService());
        Set<IMissionsProcessor>(new MissionsProcessor());
    }
}
