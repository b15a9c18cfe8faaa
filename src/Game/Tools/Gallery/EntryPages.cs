using QVX.Cloud.Shared.Data;
using QVX.UI;
using Vantra;

namespace QVX.Tools;

/// <summary>The title page, settings, shop and collection.</summary>
internal static class EntryPages
{
    [Address("Gallery/Entry/Title")] private static SceneObject[] Title() => OnStrip(environment: "local", hasAgreed: true);
    [Address("Gallery/Entry/Title/Terms")] private static SceneObject[] Terms() => OnStrip(environment: "local", hasAgreed: false);
    [Address("Gallery/Entry/Title/Online")] private static SceneObject[] Online() => OnStrip(environment: "dev", hasAgreed: true, hasChosen: true);
    [Address("Gallery/Entry/Title/SignIn")] private static SceneObject[] SignIn() => OnStrip(environment: "dev", hasAgreed: true);

    [Address("Gallery/Entry/Settings")] private static SceneObject[] Sound() => Settings(0);
    [Address("Gallery/Entry/Settings/Picture")] private static SceneObject[] Picture() => Settings(1);
    [Address("Gallery/Entry/Settings/Driving")] private static SceneObject[] Driving() => Settings(2);
    [Address("Gallery/Entry/Settings/Language")] private static SceneObject[] Language() => Settings(3);
    [Address("Gallery/Entry/Settings/Guest")] private static SceneObject[] Guest() => Settings(4, "dev");
    [Address("Gallery/Entry/Settings/Account")] private static SceneObject[] Account() => Settings(4, "dev", isSignedIn: true);
    [Address("Gallery/Entry/Settings/About")] private static SceneObject[] About() => Settings(5);

    [Address("Gallery/Entry/Shop")] private static SceneObject[] Featured() => Shop(0);
    [Address("Gallery/Entry/Shop/Daily")] private static SceneObject[] Daily() => Shop(1);
    [Address("Gallery/Entry/Shop/Boxes")] private static SceneObject[] Boxes() => Shop(2);
    [Address("Gallery/Entry/Shop/Tickets")] private static SceneObject[] Tickets() => Shop(3);
    [Address("Gallery/Entry/Shop/Club")] private static SceneObject[] Club() => Shop(5);
    [Address("Gallery/Entry/Shop/Buy")] private static SceneObject[] Buy() => Shop(3, static (shop, offer) => shop.OnShopItemClicked(offer));
    [Address("Gallery/Entry/Shop/BuyPlug")] private static SceneObject[] BuyPlug() => Shop(5, static (shop, offer) => shop.OnShopItemClicked(offer), 10);
    [Address("Gallery/Entry/Shop/BuyBox")] private static SceneObject[] BuyBox() => Shop(2, static (shop, offer) => shop.OnShopItemClicked(offer), 1);
    [Address("Gallery/Entry/Shop/BuyBundle")] private static SceneObject[] BuyBundle() => Shop(0, static (shop, offer) => shop.OnShopItemClicked(offer), 1);
    [Address("Gallery/Entry/Shop/InsideWorkshop")] private static SceneObject[] Workshop() => Shop(5, static (shop, offer) => shop.OnInfoShopItemClicked(offer), 5);
    [Address("Gallery/Entry/Shop/Inside")] private static SceneObject[] Inside() => Shop(2, static (shop, offer) => shop.OnInfoShopItemClicked(offer), 1);

    [Address("Gallery/Entry/Collection")] private static SceneObject[] Workshops() => Collection(0);
    [Address("Gallery/Entry/Collection/Plugs")] private static SceneObject[] Plugs() => Collection(1);
    [Address("Gallery/Entry/Rate")]
    private static SceneObject[] Rate() => Gallery.Opens(static async () =>
    {
        await MainScreen.Open();
        await RateUsPopup.Open(isLastCall: false, null);
    });

    private static SceneObject[] Collection(int tab) => Gallery.Opens(async () =>
    {
        await MainScreen.Open();
        await NFTInventoryScreen.Open();
        await Wait.Until(static () => NFTInventoryScreen.GetPresenter().Model.Items.Count > 0);
        NFTInventoryScreen.Screen.View!.Toggles[tab].Toggle.IsOn = true;
    });

    [Address("Gallery/Entry/Shop/Empty")] private static SceneObject[] Empty() => Shows(new());
    [Address("Gallery/Entry/Shop/Silent")] private static SceneObject[] Silent() => Shows(new() { HasFailed = true });
    [Address("Gallery/Entry/Shop/Loading")] private static SceneObject[] Loading() => Shows(new() { IsBusy = true });

    private static SceneObject[] Shows(ShopScreenModel model) => Gallery.Opens(async () =>
    {
        await MainScreen.Open();
        await ShopScreen.Open();
        await Wait.RealSeconds(1);
        var view = ShopScreen.Screen.View!;
        model.CurrentTabView = view.TabViews[0];
        view.Repaint(model);
    });

    private static SceneObject[] Shop(int tab, Action<ShopScreenPresenter, ShopItemModel>? press = null, int offer = 0) => Gallery.Opens(async () =>
    {
        ((DemoPlayer)Services.User).SetAmount("soft", 18_460).SetAmount("hard", 42);
        await MainScreen.Open();
        await ShopScreen.Open();
        ShopScreen.Screen.View!.MainTabGroup.Tabs[tab].SetToggleValue(true);
        if (press is null) return;
        var presenter = ShopScreen.GetPresenter();
        await Wait.Until(() => presenter.Model is { IsBusy: false, Items.Count: > 0 } && presenter.Model.CurrentTabView == ShopScreen.Screen.View.TabViews[tab]);
        press(presenter, presenter.Model.Items[offer]);
    });

    private static SceneObject[] Settings(int tab, string environment = "local", bool isSignedIn = false) => Gallery.Opens(async () =>
    {
        AppConfig.SetConfig(new() { Environment = environment, Version = "1.4.0" });
        ((DemoPlayer)Services.User).HasPublisher = environment != "local";
        if (isSignedIn) await Services.User.Execute(new PlayerState.UpdateOrvaneAccountCommand(new("", "nova"), new() { Name = "Nova Vale" }));
        await MainScreen.Open();
        await SettingsScreen.Show();
        SettingsScreen.Screen.View!.Tabs.Tabs[tab].Button.IsOn = true;
    });

    private static SceneObject[] OnStrip(string environment, bool hasAgreed, bool hasChosen = false) => Gallery.Opens(async () =>
    {
        AppConfig.SetConfig(new() { Environment = environment, Version = "1.4.0" });
        ((DemoPlayer)Services.User).HasPublisher = environment != "local";
        Services.Settings.AccountIsSelected = hasChosen;
        if (hasAgreed) Services.Tutorial.CompleteToS();
        await TitlePlace.Build();
        await LoginScreen.Open();
    });
}
