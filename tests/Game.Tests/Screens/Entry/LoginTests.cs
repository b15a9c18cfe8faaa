using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Orvane;
using QVX.Tests.Session;
using QVX.Tests.Ui;
using QVX.Tutorial;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests;

public sealed class LoginTests
{
    public enum Answer { Account, Refusal, None, NotAsked }

    /// <summary>The player must be able to continue, whatever the browser returns.</summary>
    [Theory]
    [InlineData(Answer.Account), InlineData(Answer.Refusal), InlineData(Answer.None), InlineData(Answer.NotAsked)]
    public void ASignInAlwaysEnds(Answer answer)
    {
        using var stage = new ScreenStage();
        using var session = TestSession.Empty(publisher: new TestPublisher());
        session.SignIn();
        session.Run(Services.User.Execute(new PlayerFinishTutorialCommand(TutorialSettingsAsset.TutorialFirstRace)));
        Services.Settings.AccountIsSelected = false;
        session.Run(LoginScreen.Open());
        session.Run(1);
        var (presenter, view) = (LoginScreen.GetPresenter(), LoginScreen.Screen.View!);
        Assert.Equal(LoginScreenModel.Section.Login, presenter.Model.CurrentSection);
        Assert.Empty(stage.Errors);

        if (answer == Answer.NotAsked) presenter.OnCloseLogin();
        else presenter.OnLogin();
        session.Run(1);
        Assert.Equal(LoginScreenModel.Section.Start, presenter.Model.CurrentSection);
        if (answer == Answer.None) session.Link.IsStalled = true;
        new DeepLinkData().OnDeepLinkActivated($"{OrvaneIdentityAuth.OAuthRedirectUrl}?code={(answer == Answer.Account ? "good" : "bad")}&userState=Authenticated");
        Assert.Equal(answer != Answer.NotAsked, presenter.Model.AwaitStatus);

        session.Run(answer == Answer.None ? 32 : 3);
        session.Link.IsStalled = false;
        Assert.False(presenter.Model.AwaitStatus);
        Assert.Equal(answer == Answer.Account, presenter.Model.IsLogged);
        Assert.Equal(answer == Answer.Refusal, Screens.CurrentScreen is MsgPopup);
        Assert.Equal(answer == Answer.None, session.Errors is not []); // the message about the connection: the account may be linked all the same
        Assert.True(view.AgreeButton.Object.ActiveSelf);
    }

    /// <summary>The account arrives first. A player who entered the game then would be sent back as soon as the rest is loaded.</summary>
    [Fact]
    public void ThePageWaitsUntilTheAccountsPlayerIsLoaded()
    {
        using var stage = new ScreenStage();
        using var session = TestSession.Empty(publisher: new TestPublisher());
        session.SignIn();
        Services.Settings.AccountIsSelected = false;
        session.Run(LoginScreen.Open());
        session.Run(1);
        LoginScreen.GetPresenter().OnLogin();
        session.Run(1);
        var (view, seen) = (LoginScreen.Screen.View!, new List<(bool CanEnter, string? Name)>());

        session.Link.OnCall = static _ => Fault.Delayed;
        new DeepLinkData().OnDeepLinkActivated($"{OrvaneIdentityAuth.OAuthRedirectUrl}?code=good&userState=Authenticated");
        for (var frame = 0; frame < 600; frame++)
        {
            session.Step();
            var now = (view.AgreeButton.Object.ActiveSelf, LoginScreen.GetPresenter().Model.OrvaneName);
            if (seen is [] || seen[^1] != now) seen.Add(now);
        }
        Assert.Equal([(false, null), (true, "Nova")], seen);
    }

    /// <summary>The player went on as a guest while the browser was open. Every page would be empty for a moment.</summary>
    [Fact]
    public void TheCurrentPlayerStaysWhileAnAccountIsLinked()
    {
        using var stage = new ScreenStage();
        using var session = TestSession.Empty(publisher: new TestPublisher());
        session.SignIn();
        session.Run(Services.Server.AuthUser.CodeChallengeOrvaneAccount());
        session.Link.OnCall = static _ => Fault.Delayed;
        Services.Server.AuthUser.OnDeepLinkAuthUser("good");
        for (var frame = 0; frame < 600; frame++)
        {
            session.Step();
            Assert.True(Services.User.IsReady);
        }
        Assert.Equal((true, "Nova"), (PublisherAccounts.IsSignedIn, Services.User.Name));
    }

    /// <summary>The connection was lost while the browser was open, and the game restarts. The browser sends its code only once.</summary>
    [Fact]
    public void ASignInThatArrivesDuringARestartIsCompletedAfterIt()
    {
        using var stage = new ScreenStage();
        using var session = TestSession.Empty(publisher: new TestPublisher());
        session.SignIn();
        session.Run(Services.Server.AuthUser.CodeChallengeOrvaneAccount());
        Services.Server.ReInitialization().Forget();
        while (Services.User.IsReady) session.Step();
        Services.Server.AuthUser.OnDeepLinkAuthUser("good");
        session.Run(3);
        Assert.True(PublisherAccounts.IsSignedIn);
    }

    /// <summary>Two players sign in on one machine. The browser's link reaches both games.</summary>
    [Fact]
    public void ASignInInAnotherGameDoesNotEndThisOne()
    {
        using var stage = new ScreenStage();
        using var session = TestSession.Empty(publisher: new TestPublisher());
        session.SignIn();
        session.Run(Services.Server.AuthUser.CodeChallengeOrvaneAccount());
        var links = new DeepLinkData();
        foreach (var end in new[] { "bad&challenge=other", "good" })
        {
            links.OnDeepLinkActivated($"{OrvaneIdentityAuth.OAuthRedirectUrl}?userState=Authenticated&code={end}");
            session.Run(3);
        }
        Assert.True(PublisherAccounts.IsSignedIn);
    }

    [Fact]
    public void APlayerEntersTheGameWithoutWaitingForASlowConnection()
    {
        using var stage = new ScreenStage();
        using var session = TestSession.Empty(publisher: new TestPublisher());
        session.SignIn();
        session.Run(Services.User.Execute(new PlayerFinishTutorialCommand(TutorialSettingsAsset.TutorialFirstRace)));
        session.Run(LoginScreen.Open());
        session.Link.IsStalled = true;
        LoginScreen.GetPresenter().OnEnter();
        session.Run(1);
        Assert.True(LoginScreenPresenter.HasEntered);
    }

    /// <summary>The page offers no choice if only one region is left.</summary>
    [Fact]
    public void APlayerWhoseRegionWasClosedGetsTheRemainingOne()
    {
        using var stage = new ScreenStage();
        using var session = TestSession.Empty();
        session.SignIn();
        session.Run(Services.User.Execute(new PlayerFinishTutorialCommand(TutorialSettingsAsset.TutorialFirstRace)));
        Services.User.Game.SelectedRaceServerRegion = "closed";
        session.Run(LoginScreen.Open());
        session.Run(1);
        LoginScreen.GetPresenter().OnEnter();
        session.Run(1);
        Assert.Equal("local", Services.User.Game.SelectedRaceServerRegion);
    }

    /// <summary>Only the last page that the back end was asked for can sign the player in, and a guest who drives needs none.</summary>
    [Theory, InlineData(false, 1), InlineData(true, 0)]
    public void ASlowSignInOpensOnePage(bool isGuest, int pages)
    {
        using var stage = new ScreenStage();
        using var session = TestSession.Empty(publisher: new TestPublisher());
        session.SignIn();
        session.Run(Services.User.Execute(new PlayerFinishTutorialCommand(TutorialSettingsAsset.TutorialFirstRace)));
        Services.Settings.AccountIsSelected = false;
        var browser = new Browser();
        Services.Set<IWebViewService>(browser);
        session.Run(LoginScreen.Open());
        session.Run(1);

        LoginScreen.GetPresenter().OnLogin();
        if (isGuest) LoginScreen.GetPresenter().OnCloseLogin();
        else LoginScreen.GetPresenter().OnLogin();
        session.Run(1);
        Assert.Equal(pages, browser.Pages);
    }

    /// <summary>A restart after an error also asks again while the browser is open. The question would cover the sign-in.</summary>
    [Fact]
    public void ASignInAnswersTheQuestionAboutAnAccount()
    {
        using var stage = new ScreenStage();
        using var session = TestSession.Empty(publisher: new TestPublisher());
        session.SignIn();
        Services.Settings.AccountIsSelected = false;
        session.Run(LoginScreen.Open());
        var presenter = LoginScreen.GetPresenter();
        presenter.OnLogin();
        session.Run(1);
        presenter.OnLogout();
        session.Run(1);
        Assert.Equal(LoginScreenModel.Section.Login, presenter.Model.CurrentSection);

        session.Link.IsStalled = true;
        new DeepLinkData().OnDeepLinkActivated($"{OrvaneIdentityAuth.OAuthRedirectUrl}?code=good&userState=Authenticated");
        session.Run(1);
        Assert.Equal((true, LoginScreenModel.Section.Start), (presenter.Model.AwaitStatus, presenter.Model.CurrentSection));
    }

    /// <summary>The error handler already tells the player about a lost connection.</summary>
    [Fact]
    public void ASignInPageThatTheConnectionLosesIsReportedOnce()
    {
        using var stage = new ScreenStage();
        using var session = TestSession.Empty(publisher: new TestPublisher());
        session.SignIn();
        Services.Settings.AccountIsSelected = false;
        session.Run(LoginScreen.Open());
        session.Link.OnCall = static _ => Fault.Lost;
        LoginScreen.GetPresenter().OnLogin();
        session.Run(10); // sent again three times
        Assert.NotEmpty(session.Errors);
        Assert.False(InfoPopup.Screen.IsActive);
    }

    [Fact]
    public void AProfileBelongsToItsAccountAndEachGuestToTheirDevice()
    {
        using var stage = new ScreenStage();
        using var session = TestSession.Empty(publisher: new TestPublisher());
        session.SignIn();
        var player = Services.User.Id;
        SignInWithTheBrowser(session);
        Assert.Equal(player, Services.User.Id);

        var guests = new Dictionary<Preferences, string?>();
        while (guests.Count < 2)
        {
            session.Restart(onNewDevice: true);
            session.SignIn();
            guests.Add(session.Device, Services.User.Id);
            SignInWithTheBrowser(session);
            Assert.Equal((player, "Nova", "Nova"), (Services.User.Id, Services.User.OrvaneName, Services.User.Name)); // other players see this name, too
        }
        Assert.Equal(2, guests.Values.Except([player]).Count());

        foreach (var (device, guest) in guests)
        {
            session.Device = device;
            session.Restart();
            session.SignIn();
            Assert.Equal(player, Services.User.Id);
            session.Run(Services.Server.AuthUser.LogoutOrvaneAccount());
            Assert.Equal(guest, Services.User.Id);
        }
    }

    /// <summary>From then on, only the devices on which it was played lead to it.</summary>
    [Fact]
    public void TheProfileOfADeletedAccountBecomesAGuestsAgain()
    {
        using var stage = new ScreenStage();
        var publisher = new TestPublisher();
        using var session = TestSession.Empty(publisher: publisher);
        session.SignIn();
        var player = Services.User.Id;
        SignInWithTheBrowser(session);
        session.Restart(onNewDevice: true);
        session.SignIn();
        SignInWithTheBrowser(session);
        var device = session.Device;

        publisher.Account = new("", "vega");
        session.Run(Services.Server.AuthUser.LogoutOrvaneAccount()); // the game does not know of the deletion yet
        Assert.Equal((player, false), (Services.User.Id, Services.User.Game.OrvaneAccount.IsVerified));

        session.Restart(onNewDevice: true);
        session.SignIn();
        SignInWithTheBrowser(session);
        session.Device = device;
        session.Restart();
        session.SignIn();
        SignInWithTheBrowser(session);
        Assert.NotEqual(player, Services.User.Id);
        session.Run(Services.Server.AuthUser.LogoutOrvaneAccount());
        Assert.Equal(player, Services.User.Id);
    }

    /// <summary>Covers profiles from before players were named after their accounts.</summary>
    [Fact]
    public void APlayerWhoSignedInLongAgoGetsTheirAccountsNameAtTheNextStart()
    {
        using var stage = new ScreenStage();
        using var session = TestSession.Empty(publisher: new TestPublisher());
        session.SignIn();
        SignInWithTheBrowser(session);
        session.Run(Services.User.Execute(new AdminChangeUserNameCommand("Player543887", "test")));
        session.Restart();
        session.SignIn();
        Assert.Equal("Nova", Services.User.Name);
    }

    [Fact]
    public void SigningOutShowsAResponseImmediately()
    {
        using var stage = new ScreenStage();
        using var session = AskWhetherToSignOut();

        session.Link.IsStalled = true;
        SettingsScreen.Screen.Object.GetBelow<LogoutWidget>()!.OnLogout();
        session.Run(1);
        Assert.IsType<SplashScreen>(Screens.CurrentScreen);

        session.Link.OnCall = static _ => Fault.Lost;
        session.Link.IsStalled = false;
        session.Run(10); // sent again three times
        Assert.IsType<SettingsScreen>(Screens.CurrentScreen);
    }

    /// <summary>On the title page, another button appears where the first click was: to confirm the sign-out, to sign in, or to accept the terms.</summary>
    [Theory]
    [InlineData(true, true, 452, 836)]
    [InlineData(false, true, 452, 836)]
    [InlineData(false, false, 670, 584)]
    public void ADoubleClickPressesOneButton(bool isSignedIn, bool hasChosen, float x, float y)
    {
        using var stage = new ScreenStage();
        using var session = TestSession.Empty(publisher: new TestPublisher());
        session.SignIn();
        session.Run(Services.User.Execute(new PlayerFinishTutorialCommand(TutorialSettingsAsset.TutorialFirstRace)));
        if (isSignedIn) SignInWithTheBrowser(session);
        Services.Settings.AccountIsSelected = hasChosen;
        var browser = new Browser();
        Services.Set<IWebViewService>(browser);
        session.Run(LoginScreen.Open());
        session.Run(1);
        for (var click = 0; click < 2; click++)
        {
            stage.Click(x, y);
            session.Run(.2);
        }
        session.Run(1);
        Assert.Equal(isSignedIn, LoginScreen.Screen.Object.GetBelow<LogoutWidget>() is { IsAsking: true });
        Assert.Equal((0, true), (browser.Pages, Services.Tutorial.TosIsNotCompleted));
    }

    /// <summary>The question covers the link to delete the account.</summary>
    [Fact]
    public void ADoubleClickOnStayingSignedInPressesNothingElse()
    {
        using var stage = new ScreenStage();
        using var session = AskWhetherToSignOut();
        var pressed = 0;
        SettingsScreen.Screen.Object.GetAllBelow<Button>().Single(static row => row.Object.Name == "lbl_settings_delete").Clicked += () => pressed++;
        for (var click = 0; click < 2; click++)
        {
            stage.Click(470, 464);
            session.Run(.2);
        }
        Assert.Equal((false, 0), (SettingsScreen.Screen.Object.GetBelow<LogoutWidget>() is { IsAsking: true }, pressed));
    }

    /// <summary>A call from before has failed, and the message about it offers to restart.</summary>
    [Theory, InlineData(.3), InlineData(.8)]
    public void ARestartDuringASignOutLeadsToTheGuest(double seconds)
    {
        using var stage = new ScreenStage();
        using var session = TestSession.Empty(publisher: new TestPublisher());
        var guest = LinkAccountOfAnotherGame(session);

        session.Link.OnCall = static _ => Fault.Delayed;
        var signOut = Services.Server.AuthUser.LogoutOrvaneAccount();
        session.Run(seconds);
        session.Run(Services.Server.ReInitialization());
        session.Run(signOut);
        Assert.Equal(guest, Services.User.Id);
        session.AssertInSync();
    }

    /// <summary>The title page is open again after a restart, while the sign-out continues. No account can find the guest.</summary>
    [Fact]
    public void SigningOutTwiceKeepsTheGuest()
    {
        using var stage = new ScreenStage();
        using var session = TestSession.Empty(publisher: new TestPublisher());
        var guest = LinkAccountOfAnotherGame(session);

        session.Link.OnCall = static _ => Fault.Delayed;
        var first = PublisherAccounts.SignOut();
        session.Run(1.3);
        session.Run(Task.WhenAll(first, PublisherAccounts.SignOut()));
        Assert.Equal(guest, Services.User.Id);
    }

    [Fact]
    public void ASignOutWhoseResponseWasLostIsCompleted()
    {
        using var stage = new ScreenStage();
        using var session = TestSession.Empty(publisher: new TestPublisher());
        session.SignIn();
        SignInWithTheBrowser(session);
        var calls = 0;
        session.Link.OnCall = _ => calls++ == 0 ? Fault.ResponseLost : Fault.None;
        session.Run(PublisherAccounts.SignOut());
        Assert.False(PublisherAccounts.IsSignedIn);
        Assert.Empty(session.Errors);
    }

    [Fact]
    public void TheAccountPageOpensWithTheFocusOnItsTab()
    {
        using var stage = new ScreenStage();
        using var session = TestSession.Empty(publisher: new TestPublisher());
        session.SignIn();
        session.Run(SettingsScreen.OpenLoginTab());
        Assert.Equal(UITabs.Login, SettingsScreen.Screen.View!.Tabs.Tabs.Find(static tab => tab.Button == UserInterface.Current.Selected)?.Content.Name);
    }

    [Fact]
    public void AnAddressGetsOneMailAndItsResponseDisappearsWithTheNextOne()
    {
        var publisher = new TestPublisher();
        using var stage = new ScreenStage();
        using var session = TestSession.Empty(publisher: publisher);
        session.SignIn();
        session.Run(SettingsScreen.OpenLoginTab());
        var settings = SettingsScreen.GetPresenter();
        for (var press = 0; press < 2; press++) settings.OnOrvaneLoginByEmail("nova@vale.example");
        session.Run(1);
        Assert.Equal((1, SettingsScreenModel.ResponseStatus.ConfirmEmail), (publisher.MailsSent, settings.Model.Status));

        session.Link.OnCall = static _ => Fault.Lost;
        settings.OnOrvaneLoginByEmail("vega@vale.example");
        session.Run(1);
        Assert.Equal(SettingsScreenModel.ResponseStatus.None, settings.Model.Status);
    }

    /// <summary>Signs in as a guest, and then with an account that has a game of its own. Returns the guest's id.</summary>
    private static string? LinkAccountOfAnotherGame(TestSession session)
    {
        session.SignIn();
        SignInWithTheBrowser(session);
        session.Restart(onNewDevice: true);
        session.SignIn();
        var guest = Services.User.Id;
        SignInWithTheBrowser(session);
        return guest;
    }

    /// <summary>Signs in, and opens the question on the account page.</summary>
    private static TestSession AskWhetherToSignOut()
    {
        var session = TestSession.Empty(publisher: new TestPublisher());
        session.SignIn();
        SignInWithTheBrowser(session);
        session.Run(SettingsScreen.OpenLoginTab());
        session.Run(1);
        SettingsScreen.Screen.Object.GetBelow<OrvanePlayerWidget>()!.OnClick();
        session.Run(1);
        return session;
    }

    private static void SignInWithTheBrowser(TestSession session)
    {
        session.Run(Services.Server.AuthUser.CodeChallengeOrvaneAccount());
        Services.Server.AuthUser.OnDeepLinkAuthUser("good");
        session.Run(3);
        Assert.True(Services.User.Game.OrvaneAccount.IsVerified);
    }

    private sealed class Browser : IWebViewService
    {
        public int Pages { get; private set; }

        public void OpenUrl(string url) => Pages++;
        public void CloseView() { }
        public Task Initialize() => Task.CompletedTask;
    }
}
