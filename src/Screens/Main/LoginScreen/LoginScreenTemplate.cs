using Vantra;
using Vantra.Ui;

namespace QVX.UI;

internal static class LoginScreenTemplate
{
    [Address("Screens/LoginScreen")]
    private static SceneObject Build()
    {
        Button enter = new() { Role = Style.Primary, Icon = Icon.Flag }, agree = new() { Role = Style.Primary, TextRole = Style.LargeAction };
        Button login = new() { Role = Style.Primary }, guest = new(), close = new() { Role = Style.Tool, Icon = Icon.Cross }, link = new() { Role = Style.Bare };
        Label version = new() { Role = Style.Note, Color = Style.QuietText }, terms = new() { Role = Style.Body, Color = Style.SecondText, CatchesPointer = true };
        LogoutWidget logout = new();
        OrvanePlayerWidget player = new() { Logout = logout };
        DropDown regions = new();
        SceneObject key = new("key") { Place.OnScreen(243, 722, 80, 32, Align.TopLeft), new KeyLabel { Text = "Enter", PadButton = PadButton.South } };
        SceneObject waiting = new("waiting", active: false) { Place.OnScreen(78, 608, 120, 48, Align.TopLeft), new Waiting() };
        SceneObject tos = new("terms") { Place.OnScreen(64, 740, 640, 44, Align.TopLeft), link, new SceneObject("text") { terms, new Localized(), new LinkToTermsOfService() } };
        SceneObject region = new("region")
        {
            Place.OnScreen(1420, 868, 436, 104), new SceneObject("title") { Place.Across(0, 28), new Label { Role = Style.Caption, Color = Style.SecondText }, new Localized("lbl_login_region") },
            new SceneObject("choice") { Place.Across(40, 64), regions },
        };
        var how = BuildQuestion(login, guest, close, out var planimator);
        return Motion.Screen(new("Login")
        {
            new LoginScreen { Options = { DontProceedBackButton = true, DontBlockInputOnShowAnimation = true } },
            new LoginScreenView
            {
                MainPlanimator = planimator, EnterButton = enter, AgreeButton = agree, Key = key, Waiting = waiting, Version = version, Player = player,
                TosLabel = tos, TosText = terms, TosLink = link, LoginButton = login, LoginAsGuestButton = guest, CloseLoginButton = close,
                Region = region, PvpServers = regions,
            },
            NightVeils.Build(left: .88f, leftWidth: 1100, right: 0, top: .5f, bottom: .55f),
            GameTitle.Build(),
            new SceneObject("drive") { Place.OnScreen(78, 560, 408, 144, Align.TopLeft), enter, new Localized("lbl_login_drive_btn") },
            new SceneObject("agree", active: false) { Place.OnScreen(78, 560, 640, 144, Align.TopLeft), agree, new Localized("lbl_login_agree_btn") },
            key, waiting, tos, player.Build(Place.OnScreen(64, 784, 436, 104, Align.TopLeft)), region,
            new SceneObject("version") { Place.OnScreen(64, 992, 300, 24, Align.BottomLeft), version },
            new SceneObject("account") { Place.OnScreen(64, 528, 662, 356, Align.TopLeft), how, logout.Build(Place.Fill()) },
        });
    }

    private static SceneObject BuildQuestion(Button login, Button guest, Button close, out Planimator planimator)
    {
        var show = Motion.State(LoginScreenView.ShowLogin, Motion.Slide("", new(0, -32)));
        planimator = new() { States = { show, show.Reversed(LoginScreenView.CloseLogin, .16f) } };
        return new("how", active: false)
        {
            planimator, new UiGroup(), new Panel(),
            new SceneObject("title") { Place.Across(28, 56, 36, 120), new Label { Role = Style.CardName, Fit = TextFit.Shrink }, new Localized("lbl_login_how") },
            new SceneObject("close") { Place.At(24, 24, 64, 64, Align.TopRight), close },
            new SceneObject("text") { Place.Across(94, 112, 36, 36), new Label { Role = Style.Body, Color = Style.SecondText, Wraps = true, Align = Align.TopLeft }, new Localized("lbl_login_how_desc") },
            new SceneObject("guest") { Place.At(40, 32, 280, 88, Align.BottomLeft), guest, new Localized("lbl_login_guest_btn") },
            new SceneObject("login") { Place.At(40, 32, 280, 88, Align.BottomRight), login, new Localized("lbl_signin_btn") },
        };
    }
}
