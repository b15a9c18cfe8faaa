using Vantra;
using Vantra.Ui;
using static QVX.UI.LoginScreenModel;

namespace QVX.UI;

public sealed class LoginScreenView : ScreenView<LoginScreenModel>
{
    public const string ShowLogin = "Show-Login", CloseLogin = "Close-Login";

    private Section _currentSection;

    /// <summary>Moves the question for an account.</summary>
    [Authored] public required Planimator MainPlanimator { get; init; }
    [Authored] public required Button EnterButton { get; init; }

    /// <summary>In its place while the terms are open.</summary>
    [Authored] public required Button AgreeButton { get; init; }
    [Authored] public required SceneObject Key { get; init; }
    [Authored] public required SceneObject Waiting { get; init; }
    [Authored] public required Label Version { get; init; }
    [Authored] public required OrvanePlayerWidget Player { get; init; }
    [Authored] public required SceneObject TosLabel { get; init; }
    [Authored] public required Label TosText { get; init; }
    [Authored] public required Button TosLink { get; init; }
    [Authored] public required Button LoginButton { get; init; }
    [Authored] public required Button LoginAsGuestButton { get; init; }
    [Authored] public required Button CloseLoginButton { get; init; }
    [Authored] public required SceneObject Region { get; init; }
    [Authored] public required DropDown PvpServers { get; init; }

    /// <summary>What the player does next: the keys begin there.</summary>
    public Button MainButton => _currentSection == Section.Login ? LoginButton : AgreeButton.Object.ActiveSelf ? AgreeButton : EnterButton;

    public void Init(LoginScreenPresenter presenter)
    {
        EnterButton.AddClick(presenter.OnEnter);
        AgreeButton.AddClick(presenter.OnEnter);
        TosLink.AddClick(presenter.OnTerms);
        LoginButton.AddClick(presenter.OnLogin);
        LoginAsGuestButton.AddClick(presenter.OnCloseLogin);
        CloseLoginButton.AddClick(presenter.OnCloseLogin);
        PvpServers.SetAction(presenter.OnSelectPvpServer);
        Player.Init(presenter.OnLogout);
    }

    public void ShowRegions(LoginScreenModel model)
    {
        PvpServers.Options = model.PvpServers;
        PvpServers.SetSilently(model.CurrentPvpServer);
        Region.SetActive(model.PvpServers.Count > 1);
    }

    public override void Repaint(LoginScreenModel model)
    {
        UpdateSection(model.CurrentSection);
        var isStart = _currentSection == Section.Start;
        var canEnter = isStart && !model.AwaitStatus;
        EnterButton.Object.SetActive(canEnter && !model.ToS);
        AgreeButton.Object.SetActive(canEnter && model.ToS);
        Key.SetActive(canEnter && !model.ToS && !PublisherAccounts.AreOffered);
        Waiting.SetActive(model.AwaitStatus);
        Version.Text = model.Version;
        Player.Object.SetActive(isStart && PublisherAccounts.AreOffered);
        Player.Repaint(model.IsLogged ? model.OrvaneName ?? "" : "lbl_guest_player".Localize(), model.IsLogged);
        TosLabel.SetActive(canEnter && model.ToS);
        TosText.Localize("lbl_login_terms", $"<link={LinkToTermsOfService.LinkId}><color=#F5F8FB><u>{"lbl_login_terms_link".Localize()}</u></color></link>");
        if (GameLoop.Current.Part<Interface>().Selected is null) GameLoop.Current.Part<Interface>().Select(MainButton);
    }

    public void UpdateSection(Section currentSection)
    {
        if (currentSection == _currentSection) return;
        if (currentSection == Section.Login)
        {
            MainPlanimator.Object.SetActive(true);
            MainPlanimator.PlayNoRepeat(ShowLogin);
        }
        else if (_currentSection == Section.Login) MainPlanimator.PlayNoRepeat(CloseLogin, () => MainPlanimator.Object.SetActive(false));
        _currentSection = currentSection;
    }

    /// <summary>The next showing moves in anew.</summary>
    protected override void OnDisable()
    {
        MainPlanimator.Object.SetActive(false);
        _currentSection = Section.Start;
    }
}
