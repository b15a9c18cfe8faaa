using QVX.UI;
using QVX.UI.TimersScreen;
using Vantra;

namespace QVX;

/// <summary>Opens the screens that widgets lead to.</summary>
internal sealed class Ways : IWays
{
    [BeforeFirstWake]
    private static void Open() => Services.Set<IWays>(new Ways());

    public Task ToMain() => MainScreen.Open();
    public Task ToSettings() => SettingsScreen.Show();
    public Task ToShop() => Services.User.HasShop ? ShopScreen.Open() : CarDealerScreen.OpenCarDealer(reloadCars: true);
    public Task ToMissions() => MissionsScreen.Open();
    public Task ToTimers() => TimersSkipScreen.Open(isRaceBlocker: false);
    public Task ToService(string carObjectId) => DurabilityScreen.OpenForCar(carObjectId, Services.UserWorkshop);
}
