using QVX.UI;
using Server.Data.Orvane;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests;

/// <summary>Where arrow keys and a gamepad's d-pad move the selection: to what lies in that direction, or nowhere.</summary>
public sealed class SelectionKeyTests : IDisposable
{
    private readonly WorkshopVisit _visit = new();

    public void Dispose() => _visit.Dispose();

    [Fact]
    public void TheSelectionMovesInTheDirectionOfTheKey()
    {
        _visit.Open(MainScreen.Open());
        Check(
            ("race", Key.Down, "lbl_menu_garage"), ("lbl_menu_garage", Key.Up, "race"), ("lbl_menu_garage", Key.Left, "lbl_menu_garage"),
            ("race", Key.Right, "missions"), ("missions", Key.Down, "missions"), ("lbl_quick_change", Key.Right, "missions"),
            ("lbl_menu_garage", Key.Right, "missions")); // the amounts in the top bar would be nearer

        _visit.Open(CarUpgradeScreen.Open(Services.User.CurrentCar!.Id, Services.UserWorkshop));
        Check(
            ("Engine", Key.Right, "DriveTrain"), ("Q2Z", Key.Right, "install"), ("install", Key.Left, "Q2Z"), ("install", Key.Down, "install"),
            ("Engine", Key.E, "install"), ("install", Key.Q, "install")); // the visible button, not the tile of the previous page

        _visit.Open(SettingsScreen.Show());
        Check(
            ("lbl_settings_sound", Key.Down, "lbl_settings_picture"), ("lbl_settings_sound", Key.Up, "close"), ("lbl_settings_about", Key.Down, "quit"),
            ("lbl_settings_about", Key.Right, "Sound"), ("lbl_settings_sound", Key.E, "lbl_settings_picture"), ("lbl_settings_picture", Key.Q, "lbl_settings_sound"));

        _visit.Open(CarCustomizeScreen.OpenCar(Services.User.CurrentCar!, Services.UserWorkshop));
        CarCustomizeScreen.Screen.Presenter.OnChangeModifyParts(CarCustomizePart.CustomPaint);
        Check(("pictures", Key.Up, "own colour"));

        _visit.Open(Services.Navigator.ToShop());
        _visit.Until(() => Screens.CurrentScreen!.Object.GetAllBelow<ShopItemView>().Any());
        Check(("shop_tab_1_featured", Key.Down, "shop_tab_2_daily"), ("shop_tab_2_daily", Key.Right, "offer"), ("offer", Key.E, "shop_tab_3_boxes"), ("offer", Key.Q, "shop_tab_2_daily"));

        SpecialRewardsPopup.Open(new IssuedInventory { Items = [new() { ItemName = "Hubcap" }] }, null);
        _visit.Until(static () => Screens.CurrentScreen is SpecialRewardsPopup { IsActive: true } && Screens.IsInputEnabled);
        Check(("take", Key.Up, "take")); // not the whole screen, which the pointer can press
    }

    private void Check(params ReadOnlySpan<(string From, Key Key, string To)> ways)
    {
        var wrong = new List<string>();
        foreach (var (from, key, to) in ways)
        {
            var start = Screens.CurrentScreen!.Object.GetAllBelow<Control>().FirstOrDefault(control => Is(control, from));
            if (start is null) wrong.Add($"no {from}");
            UserInterface.Current.Select(start);
            _visit.Press(key);
            if (UserInterface.Current.Selected is not { } end || !Is(end, to)) wrong.Add($"{from} {key}: {PathOf(UserInterface.Current.Selected?.Object)} instead of {to}");
        }
        if (wrong.Count > 0) Assert.Fail(string.Join('\n', wrong));
    }

    private static bool Is(Control control, string name)
    {
        for (var place = control.Object; place is not null; place = place.Parent)
            if (place.Name == name) return true;
        return false;
    }

    private static string PathOf(SceneObject? place) => place is null ? "nothing" : $"{PathOf(place.Parent)}/{place.Name}";
}
