using QVX.Cloud.Shared.Orvane;
using QVX.Cloud.Shared.Remote;
using QVX.Server;
using QVX.Tutorial;
using Vantra;

namespace QVX.UI;

public sealed class LoginScreenPresenter : Presenter<LoginScreenModel>
{
    private LoginScreen? _screen;
    private bool _isEntering, _isRequestingPage;

    /// <summary>Raised when the player goes from the title page into the game.</summary>
    public static event Action? OnLoggedIn
    {
        add => GameLoop.Current.Part<Shared>().LoggedIn += value;
        remove => GameLoop.Current.Part<Shared>().LoggedIn -= value;
    }

    /// <summary>Whether a player has done so since the game was started.</summary>
    public static bool HasEntered => GameLoop.Current.Part<Shared>().HasEntered;

    private sealed class Shared
    {
        public Action? LoggedIn;
        public bool HasEntered;
    }

    private static AuthUser User => Services.Server.AuthUser;

    public async Task Init(LoginScreen screen)
    {
        _screen = screen;
        Model.AwaitStatus = false;
        Model.ToS = Services.Tutorial.TosIsNotCompleted; // only now: the button that accepts them stays while the page fades out
        Model.PvpServers.Clear();
        Model.PvpServers.AddRange(await GetRegions());
        Model.CurrentPvpServer = Model.PvpServers.Count == 1 ? 0 : FindRegion(Services.User.GameContext?.SelectedRaceServerRegion); // a single one is not shown
        if (PublisherAccounts.IsSignedIn && !Services.Settings.AccountIsSelected) SelectAccount();
        // Without accounts there is nothing to choose, and nothing to remember for a game that has them.
        Model.CurrentSection = Services.Settings.AccountIsSelected || !PublisherAccounts.AreOffered ? LoginScreenModel.Section.Start : LoginScreenModel.Section.Login;
        Model.Version = AppConfig.ApplicationVersion;
    }

    public override Task UpdateModel()
    {
        if (Model.AwaitStatus) return Task.CompletedTask; // the account arrives before its player, who is loaded in several steps
        Model.OrvaneName = Services.User.OrvaneName;
        Model.IsLogged = PublisherAccounts.IsSignedIn;
        if (Model is { CurrentSection: LoginScreenModel.Section.Login, IsLogged: true }) Model.CurrentSection = LoginScreenModel.Section.Start;
        return Task.CompletedTask;
    }

    public void OnEnter() => Enter().Forget();
    public void OnLogin() => Login().Forget();
    public void OnLogout() => Logout().Forget();
    public void OnTerms() => LinkToTermsOfService.Open();

    public void OnCloseLogin()
    {
        SelectAccount();
        if (!FirstLesson.TryBegin()) Show(LoginScreenModel.Section.Start);
    }

    public void OnSelectPvpServer(int current) => Model.CurrentPvpServer = current;

    public void SetAwait(bool enabled)
    {
        Model.AwaitStatus = enabled;
        if (enabled) Model.CurrentSection = LoginScreenModel.Section.Start; // the sign-in answers the question
        _screen?.StartRepaintAsync();
    }

    private async Task Enter()
    {
        if (_isEntering) return;
        _isEntering = true;
        try
        {
            ChooseRegion().Forget();
            if (Services.Tutorial.TosIsNotCompleted) Services.Tutorial.CompleteToS();
            GameLoop.Current.Part<Shared>().HasEntered = true;
            if (!FirstLesson.TryBegin()) await Services.Navigator.CleanAndGoToGarage();
            GameLoop.Current.Part<Shared>().LoggedIn?.Invoke();
            // If the game was closed right after the first car was bought, the tutorial step for it has not run yet.
            if (Services.User.Cars is not [] && Screens.CurrentScreen is MainScreen) Services.Tutorial.RunStep(CustomTriggerId.FirstCarBought).Forget();
        }
        finally
        {
            _isEntering = false;
        }
    }

    private async Task Login()
    {
        if (Model.IsLogged || _isRequestingPage) return;
        _isRequestingPage = true; // a second request would make the first page useless
        try
        {
            var result = await User.CodeChallengeOrvaneAccount();
            if (Model.CurrentSection != LoginScreenModel.Section.Login || !Screens.IsInStack<LoginScreen>()) return; // the player continues as a guest
            Services.WebView.OpenUrl(OrvaneIdentityAuth.GenerateLoginUrl(result.CodeChallenge!, Services.SignInPage!.ToString()));
        }
        catch (Exception e)
        {
            Log.Error(e);
            if (!e.IsReported()) InfoPopup.Open("lbl_login_failed");
            return;
        }
        finally
        {
            _isRequestingPage = false;
        }
        Show(LoginScreenModel.Section.Start);
    }

    private async Task Logout()
    {
        if (Model.IsLogged) await PublisherAccounts.SignOut();
        Show(LoginScreenModel.Section.Login);
    }

    /// <summary>Sends the chosen region. Only duels need one, so the player neither waits for it nor is kept out by a failure.</summary>
    private async Task ChooseRegion()
    {
        var current = Services.User.GameContext?.SelectedRaceServerRegion;
        var isChosen = !string.IsNullOrEmpty(current) && FindRegion(current) == Model.CurrentPvpServer;
        if (isChosen || Model.CurrentPvpServer < 0 || Model.CurrentPvpServer >= Model.PvpServers.Count) return;
        try
        {
            await Services.RaceServerRegions.SetRaceServerRegion(Model.PvpServers[Model.CurrentPvpServer]);
        }
        catch (Exception e)
        {
            Log.Error(e);
        }
    }

    private int FindRegion(string? region) => string.IsNullOrEmpty(region) ? 0 : Model.PvpServers.IndexOf(region);

    private static async Task<string[]> GetRegions()
    {
        if (Services.User.GameContext is null) return [];
        try
        {
            return await Services.RaceServerRegions.GetAvailableRegions() ?? [];
        }
        catch (Exception e)
        {
            Log.Error(e);
            return [];
        }
    }

    private static void SelectAccount()
    {
        Services.Settings.AccountIsSelected = true;
        Services.Settings.Save();
    }

    private void Show(LoginScreenModel.Section section)
    {
        Model.CurrentSection = section;
        _screen!.StartRepaintAsync();
    }
}
