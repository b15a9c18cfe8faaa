using Q2X;

namespace QVX;

public static partial class Services
{
    /// <summary>
    /// Makes the services that keep something of the player. They listen to <see cref="User"/>, so he is there before, and nobody
    /// signs in earlier.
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
