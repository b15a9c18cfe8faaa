using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The title page, over the player's car on the strip.</summary>
public sealed class LoginScreen : ScreenPresenter<LoginScreen, LoginScreenModel, LoginScreenView, LoginScreenPresenter>
{
    private const double LongestVerification = 30;

    private double _verificationEnds;

    /// <summary>Called when the browser has returned a code.</summary>
    public void OnStartVerification(string code)
    {
        if (!Services.Server.AuthUser.IsCompletingLogin) return; // the player has not asked to sign in: any program can open such a link
        _verificationEnds = GameTime.UnscaledNow + LongestVerification;
        StopListening(); // several codes must not subscribe twice
        GameAggregate.OnCommandExecuted += OnServerEvent;
        Presenter.SetAwait(true);
    }

    public void OnServerEvent(object sender, Command command)
    {
        if (command is PlayerState.UpdateOrvaneAccountCommand) EndVerification().Forget();
    }

    public void DisableAwaitState()
    {
        Presenter.SetAwait(false);
        Services.Tutorial.TryFinishLogin();
    }

    protected override async Task AsyncActivate()
    {
        await Presenter.Init(this);
        View!.ShowRegions(Presenter.Model);
        await base.AsyncActivate();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        DeepLinkData.OnIdentityAuthCode += OnStartVerification;
        if (PublisherAccounts.AreOffered)
        {
            Services.Server.AuthUser.LoginRefused += OnLoginRefused;
            Services.Server.AuthUser.LoginInterrupted += StopWaiting;
        }
        DisableAwaitState();
        UserInterface.Current.Select(View!.MainButton);
    }

    protected override void OnDisable()
    {
        DeepLinkData.OnIdentityAuthCode -= OnStartVerification;
        if (PublisherAccounts.AreOffered)
        {
            Services.Server.AuthUser.LoginRefused -= OnLoginRefused;
            Services.Server.AuthUser.LoginInterrupted -= StopWaiting;
        }
        StopListening();
        base.OnDisable();
    }

    protected override void Update()
    {
        if (!Presenter.Model.AwaitStatus) return;
        // A load of the player can also bring the account, without any command.
        if (PublisherAccounts.IsSignedIn || GameTime.UnscaledNow > _verificationEnds) EndVerification().Forget();
    }

    private void OnLoginRefused() => EndVerification().Forget();

    private async Task EndVerification()
    {
        if (!Presenter.Model.AwaitStatus || PublisherAccounts.AreOffered && Services.Server.AuthUser.IsCompletingLogin) return;
        StopWaiting();
        if (!PublisherAccounts.IsSignedIn) await MsgPopup.OpenMsg(TypeMsg.WrongVerifyAuth);
    }

    private void StopWaiting()
    {
        StopListening();
        DisableAwaitState();
    }

    private void StopListening() => GameAggregate.OnCommandExecuted -= OnServerEvent;

    [Address("Screens/LoginScreen")]
    private static SceneObject Template() => new LoginScreen { Options = { DontProceedBackButton = true, DontBlockInputOnShowAnimation = true } }.Build(new LoginScreenView());
}

public sealed class LoginScreenModel
{
    public enum Section
    {
        Start = 0,

        /// <summary>The choice between an account and a guest.</summary>
        Login = 1,
    }

    public Section CurrentSection { get; set; }

    /// <summary>Whether the account at the publisher is verified.</summary>
    public bool IsLogged { get; set; }
    public string? OrvaneName { get; set; }
    public string Version { get; set; } = "";

    /// <summary>Whether the browser has signed in, and the data of the account is still awaited.</summary>
    public bool AwaitStatus { get; set; }

    /// <summary>Whether the player still has to accept the terms of use.</summary>
    public bool ToS { get; set; }

    /// <summary>Index in <see cref="PvpServers"/>; -1 for a region that no longer exists.</summary>
    public int CurrentPvpServer { get; set; }
    public List<string> PvpServers { get; } = [];
}
