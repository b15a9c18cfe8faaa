using Vantra;

namespace QVX.UI;

public sealed class TopWidgetPresenter : Presenter<TopWidgetModel>
{
    // Screens are identified by name, since this assembly does not reference them.
    private const string MainScreen = "MainScreen", CarsGarageScreen = "CarsGarageScreen", CarDealerScreen = "CarDealerScreen";

    /// <summary>The top screen that is not a popup.</summary>
    private static string CurrentPage => Screens.Stack.LastOrDefault(static screen => !screen.Options.OpenAsPopup)?.GetType().Name ?? "";

    public override Task UpdateModel()
    {
        Model.Title = GetTitle();
        Model.SignInSectionVisible = false;
        Model.UserSectionVisible = CurrentPage != CarDealerScreen;
        Model.HasShop = Services.User.HasShop;
        UpdateUserInfo();
        return UpdateOvInfo();
    }

    public string GetTitle() => CurrentPage switch
    {
        CarsGarageScreen => "GARAGE",
        CarDealerScreen => "CAR DEALER",
        _ => "",
    };

    public void UpdateUserInfo()
    {
        var id = Services.User.Id ?? "";
        if (Model.UserId != id) Model.IsOrvaneAccountVerified = false; // another player has signed in
        (Model.UserName, Model.UserId) = (Services.User.Name ?? "", id);
    }

    /// <summary>Updates the publisher account, until it is verified; it does not change after that.</summary>
    public Task UpdateOvInfo()
    {
        Model.HasPublisher = Services.SignInPage is not null;
        if (!Model.IsOrvaneAccountVerified && Services.User.GameContext?.OrvaneAccount is { } account)
            (Model.OrvaneId, Model.IsOrvaneAccountVerified) = (account.OrvaneId ?? "", account.IsVerified);
        return Task.CompletedTask;
    }

    public void OnBackButton() => Screens.GoBack();

    public void OnHomeButton() => GoHome().Forget();
    public void OnSettingsButton() => Services.Navigator.ToSettings().Forget();
    public void OnShopButton() => Services.Navigator.ToShop().Forget();
    public void OnInventoryButton(string iconName) => CurrencyWikiScreen.Show(iconName);
    public void CopyOrvIdToClipboard() => CopyToClipboard(Model.OrvaneId);
    public void CopyUserIdToClipboard() => CopyToClipboard(Model.UserId);

    /// <summary>Opens the title page, where the player chooses how to sign in.</summary>
    public void OnOvSignInButton() => Services.Navigator.CleanAndGoToLogin(switchAccount: true).Forget();

    private static void CopyToClipboard(string text)
    {
        Desktop.Clipboard = text;
        InfoPopup.Open("lbl_copied");
    }

    private static async Task GoHome()
    {
        if (CurrentPage == MainScreen || Screens.CurrentScreen is { } current && !await current.CanHide()) return;
        Screens.CloseAll();
        await Services.Navigator.ToMain();
    }
}
