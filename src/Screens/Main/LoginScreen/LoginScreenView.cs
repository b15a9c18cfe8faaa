using Vantra;
using Vantra.Ui;
using static QVX.UI.LoginScreenModel;

namespace QVX.UI;

public sealed class LoginScreenView : ScreenView<LoginScreenModel, LoginScreenPresenter>
{
    public const string ShowLogin = "Show-Login", CloseLogin = "Close-Login";

    private Section _currentSection;

    /// <summary>Animates the panel that asks for an account.</summary>
    private Planimator _mainPlanimator = null!;
    private readonly Button _enterButton = new() { Role = Style.Primary, Icon = Icon.Flag };
    private readonly SceneObject _key = new("key") { Place.OnScreen(243, 722, 80, 32, Align.TopLeft), new KeyLabel { Text = "Enter", PadButton = PadButton.South } };
    private readonly SceneObject _waiting = new("waiting", active: false) { Place.OnScreen(78, 608, 120, 48, Align.TopLeft), new LoadingIndicator() };
    private readonly Label _version = new() { Role = Style.Note, Color = Style.QuietText };
    private OrvanePlayerWidget _player = null!;
    private SceneObject _tosLabel = null!;
    private readonly Label _tosText = new() { Role = Style.Body, Color = Style.SecondText, CatchesPointer = true };
    private readonly Button _tosLink = new() { Role = Style.Bare }, _loginButton = new() { Role = Style.Primary, RestsAtFirst = true };
    private readonly Button _loginAsGuestButton = new(), _closeLoginButton = new() { Role = Style.Tool, Icon = Icon.Cross };
    private SceneObject _region = null!;
    private readonly DropDown _pvpServers = new();

    /// <summary>Replaces the button to enter until the terms are accepted.</summary>
    public Button AgreeButton { get; } = new() { Role = Style.Primary, TextRole = Style.LargeAction, RestsAtFirst = true };

    /// <summary>The button that has the focus at first.</summary>
    public Button MainButton => _currentSection == Section.Login ? _loginButton : AgreeButton.Object.ActiveSelf ? AgreeButton : _enterButton;

    protected override SceneObject Build()
    {
        LogoutWidget logout = new();
        _player = new() { Logout = logout };
        _tosLabel = new("terms")
        {
            Place.OnScreen(64, 740, 640, 44, Align.TopLeft), _tosLink.AddClick(Presenter.OnTerms),
            new SceneObject("text") { _tosText, new Localized(), new LinkToTermsOfService() },
        };
        _region = new("region")
        {
            Place.Right(868, 104), new SceneObject("title") { Place.Across(0, 28), new Label { Role = Style.Caption, Color = Style.SecondText }, new Localized("lbl_login_region") },
            new SceneObject("choice") { Place.Across(40, 64), _pvpServers },
        };
        var how = BuildQuestion(_loginButton.AddClick(Presenter.OnLogin), _loginAsGuestButton.AddClick(Presenter.OnCloseLogin), _closeLoginButton.AddClick(Presenter.OnCloseLogin), out var planimator);
        _mainPlanimator = planimator;
        return Motion.Screen(new("Login")
        {
            this,
            ScreenVignette.Build(left: .88f, leftWidth: 1100, right: 0, top: .5f, bottom: .55f),
            GameTitle.Build(),
            new SceneObject("drive") { Place.OnScreen(78, 560, 408, 144, Align.TopLeft), _enterButton.AddClick(Presenter.OnEnter), new Localized("lbl_login_drive_btn") },
            new SceneObject("agree", active: false) { Place.OnScreen(78, 560, 640, 144, Align.TopLeft), AgreeButton.AddClick(Presenter.OnEnter), new Localized("lbl_login_agree_btn") },
            _key, _waiting, _tosLabel, _player.Build(Place.Left(784, 104, Align.TopLeft)), _region,
            new SceneObject("version") { Place.OnScreen(64, 992, 300, 24, Align.BottomLeft), _version },
            new SceneObject("account") { Place.OnScreen(64, 528, 662, 356, Align.TopLeft), how, logout.Build(Place.Fill()) },
        });
    }

    protected override void OnWake()
    {
        _pvpServers.SetAction(Presenter.OnSelectPvpServer);
        _player.Init(Presenter.OnLogout);
    }

    public void ShowRegions(LoginScreenModel model)
    {
        _pvpServers.Options = model.PvpServers;
        _pvpServers.SetSilently(model.CurrentPvpServer);
        _region.SetActive(model.PvpServers.Count > 1);
    }

    public override void Repaint(LoginScreenModel model)
    {
        UpdateSection(model.CurrentSection);
        var isStart = _currentSection == Section.Start;
        var canEnter = isStart && !model.AwaitStatus;
        _enterButton.Object.SetActive(canEnter && !model.ToS);
        AgreeButton.Object.SetActive(canEnter && model.ToS);
        _key.SetActive(canEnter && !model.ToS && !PublisherAccounts.AreOffered);
        _waiting.SetActive(model.AwaitStatus);
        _version.Text = model.Version;
        _player.Object.SetActive(isStart && PublisherAccounts.AreOffered);
        _player.Repaint(model.IsLogged ? model.OrvaneName ?? "" : "lbl_guest_player".Localize(), model.IsLogged);
        _tosLabel.SetActive(canEnter && model.ToS);
        _tosText.Localize("lbl_login_terms", $"<link={LinkToTermsOfService.LinkId}><color=#F5F8FB><u>{"lbl_login_terms_link".Localize()}</u></color></link>");
        if (UserInterface.Current.Selected is null && Screens.CurrentScreen is LoginScreen) UserInterface.Current.Select(MainButton);
    }

    public void UpdateSection(Section currentSection)
    {
        if (currentSection == _currentSection) return;
        if (currentSection == Section.Login)
        {
            _mainPlanimator.Object.SetActive(true);
            // At the first start it appears together with the page, and cannot be animated yet.
            if (Object.ActiveInHierarchy || _mainPlanimator.CurrentStateName is not null) _mainPlanimator.PlayNoRepeat(ShowLogin);
        }
        else if (_currentSection == Section.Login) _mainPlanimator.PlayNoRepeat(CloseLogin, () => _mainPlanimator.Object.SetActive(false));
        _currentSection = currentSection;
    }

    /// <summary>Resets the panel, so that it animates in again the next time.</summary>
    protected override void OnDisable()
    {
        _mainPlanimator.Object.SetActive(false);
        _currentSection = Section.Start;
    }

    private static SceneObject BuildQuestion(Button login, Button guest, Button close, out Planimator planimator)
    {
        var show = Motion.State(ShowLogin, Motion.Slide("", new(0, -32)));
        planimator = new() { States = { show, show.Reversed(CloseLogin, .16f) } };
        return new("how", active: false)
        {
            planimator, new UiGroup(), new Panel(),
            new SceneObject("title") { Place.Across(28, 56, 36, 120), new Label { Role = Style.CardName, Fit = TextFit.Shrink }, new Localized("lbl_login_how") },
            new SceneObject("close") { Place.At(24, 24, 64, 64, Align.TopRight), close },
            new SceneObject("text")
            {
                Place.Across(94, 112, 36, 36), new Label { Role = Style.Body, Color = Style.SecondText, Wraps = true, Align = Align.TopLeft },
                new Localized("lbl_login_how_desc"),
            },
            new SceneObject("guest") { Place.At(40, 32, 280, 88, Align.BottomLeft), guest, new Localized("lbl_login_guest_btn") },
            new SceneObject("login") { Place.At(40, 32, 280, 88, Align.BottomRight), login, new Localized("lbl_signin_btn") },
        };
    }
}
