using Vantra;
using Vantra.Ui;
using static QVX.UI.SettingsScreenModel;

namespace QVX.UI;

// The account's tab: for guests the ways to sign in, otherwise the account and the ways to leave it.
public sealed partial class SettingsScreenView
{
    private readonly Button _google = new() { Text = "Google Play Games" };
    private readonly InputField _email = new() { Icon = Icon.Mail, Content = FieldContent.Email, Limit = 254 };
    private readonly Label _response = new() { Role = Style.Body, HasMarkup = false, Fit = TextFit.Shrink };
    private readonly Image _responseIcon = new();
    private readonly SceneObject _loading = new("loading", active: false) { Place.At(32, 24, 120, 40, Align.TopRight), new LoadingIndicator() };
    private readonly SceneObject _guest = new("guest"), _signedIn = new("signed in");
    private readonly LogoutWidget _logout = new();
    private readonly OrvanePlayerWidget _player = new();
    private readonly Label _accountId = new();

    public void ActivateLoginTab() => Tabs.SwitchToLoginTab();
    public void EnableLoading(bool enable) => _loading.SetActive(enable);

    /// <returns>Whether the question was open.</returns>
    public bool CloseLogout()
    {
        var isAsking = _logout.IsAsking;
        if (isAsking) _logout.OnCloseLogout();
        return isAsking;
    }

    public void UpdateStatus(SettingsScreenModel model)
    {
        _responseIcon.Object.SetActive(model.Status != ResponseStatus.None);
        _responseIcon.Sprite = model.Status == ResponseStatus.ConfirmEmail ? Icon.Check : Icon.Info;
        _response.OwnColor = _responseIcon.OwnColor = model.Status == ResponseStatus.ConfirmEmail ? Style.Good : Style.BadText;
        _response.Localize(model.Status switch
        {
            ResponseStatus.None => "",
            ResponseStatus.WrongEmail => "lbl_settings_mail_wrong",
            ResponseStatus.ConfirmEmail => "lbl_settings_mail_sent",
            _ => model.OrvaneLoginResponseError,
        });
    }

    private void RepaintAccount(SettingsScreenModel model)
    {
        _account.Object.SetActive(PublisherAccounts.AreOffered);
        _guest.SetActive(!model.IsLoggedIn);
        _signedIn.SetActive(model.IsLoggedIn);
        _google.Object.SetActive(model.IsVisibleGooglePGSignInButton);
        _player.Repaint(model.OrvaneName ?? "", isLogged: true);
        _accountId.Text = model.AccountId ?? "";
        UpdateStatus(model);
    }

    private SceneObject BuildAccount(RectTransform place)
    {
        _email.Ended += OnEmailEnded;
        _player.Logout = _logout;
        _player.Init(Presenter.OnApplyLogout);
        return new(UITabs.Login)
        {
            place,
            _guest.With(
                new SceneObject("sign in")
                {
                    Place.Across(0, 276), new Panel(),
                    Text("title", Place.Across(30, 44, 32, 32), Style.CardName, Style.Text, "lbl_settings_guest"),
                    Text("text", Place.Across(78, 36, 32, 32), Style.Body, Style.SecondText, "lbl_settings_guest_desc"),
                    new SceneObject("login") { Place.At(40, 160, 330, 88), new Button { Role = Style.Primary }.AddClick(Presenter.OnOrvaneLogin), new Localized("lbl_signin_btn") },
                    new SceneObject("google") { Place.At(390, 160, 240, 88), _google.AddClick(Presenter.OnGooglePGSignIn) },
                },
                new SceneObject("mail")
                {
                    Place.Across(292, 244), new Panel(), _loading,
                    Text("title", Place.Across(26, 40, 32, 160), Style.TileTitle, Style.Text, "lbl_settings_mail"),
                    new SceneObject("field") { Place.Across(82, 64, 32, 32), _email },
                    new SceneObject("icon") { Place.At(34, 172, 28, 28), _responseIcon },
                    new SceneObject("answer") { Place.Across(168, 36, 74, 32), _response, new Localized() },
                }),
            _signedIn.With(
                _player.Build(Place.Across(0, 128)),
                ListRows.Copyable(Place.Across(144, 104), Icon.User, "lbl_settings_account_id", _accountId, new Button().AddClick(Presenter.OnCopyAccountId)),
                ListRows.Link(Place.Across(264, 84), Icon.Trash, "lbl_settings_delete", new Button { RestsAtFirst = true }.AddClick(Presenter.OnDeleteOrvaneProfile)),
                Text("note", Place.Across(364, 32), Style.Detail, Style.SecondText, "lbl_settings_delete_desc")),
            _logout.Build(Place.Across(0, 396)),
        };
    }

    /// <summary>Sends the address, unless the field was left only because the screen closed.</summary>
    private void OnEmailEnded(string email)
    {
        if (_email.IsActiveAndEnabled && email.Length > 0) Presenter.OnOrvaneLoginByEmail(email);
    }

    private static SceneObject Text(string name, RectTransform place, TextStyle role, Color color, string key) =>
        new(name) { place, new Label { Role = role, Color = color, Fit = TextFit.Shrink }, new Localized(key) };
}
