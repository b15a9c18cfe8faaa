using System.Reflection;
using QVX.BackEnd;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Presentation;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using QVX.Tests.Session;
using QVX.UI;
using Server.Data.Orvane;
using Vantra;
using Vantra.Ui;
using YK.Auth;

namespace QVX.Tests;

/// <summary>Must not run in parallel: its errors are reported to all games in the process.</summary>
[CollectionDefinition(nameof(StartTests), DisableParallelization = true), Collection(nameof(StartTests))]
[Trait("Process", "own")]
public sealed class StartTests
{
    [Fact]
    public void TheFirstStartAsksForTheAgeAndBeginsTheLesson()
    {
        using var game = new StartedGame(isGrownUp: false);
        game.Stage.Until(() => Screens.CurrentScreen is AgeGateScreen { IsActive: true });
        game.Stage.Run(1);
        foreach (var key in (Key[])[Key.Digit4, Key.Digit0]) Input.Feed(InputEvent.Press(key)); // typed within one frame
        foreach (var key in (Key[])[Key.Digit4, Key.Digit0]) Input.Feed(InputEvent.Release(key));
        game.Stage.Step();
        game.Stage.Step();
        Assert.Equal("40", AgeGateScreen.Screen.View!.Age.Text);
        Press(Key.Backspace, Key.Backspace, Key.PageUp, Key.Right, Key.Right, Key.Return, Key.Escape);
        Assert.Equal("12", AgeGateScreen.Screen.View!.Age.Text);
        game.Stage.Run(.5);
        Assert.True(AgeGateScreen.Screen.IsActive);
        Press(Key.Right, Key.Return);

        game.Stage.Until(() => DragRace.Current is { IsSetUp: true });
        Assert.True(Services.Settings.AgeIsVerified && Services.Tutorial.IsRunningRace);

        void Press(params ReadOnlySpan<Key> keys)
        {
            foreach (var key in keys)
            {
                Input.Feed(InputEvent.Press(key));
                game.Stage.Step();
                Input.Feed(InputEvent.Release(key));
                game.Stage.Step();
            }
        }
    }

    /// <summary>Players whose profile was set aside must not be mistaken for new ones.</summary>
    [Fact]
    public void ProblemsWithThePlayersFilesAreReportedBeforeAnythingElse()
    {
        using var game = new StartedGame(isGrownUp: false);
        StartNotices.Add("lbl_notice_temporary");
        game.Stage.Until(() => Screens.CurrentScreen is MsgPopup { IsActive: true, Planimator.Playing: false } && Screens.IsInputEnabled);
        Assert.Equal("lbl_notice_temporary".Localize(), MsgPopup.Screen.MessageLabel.Text);

        Input.Feed(InputEvent.Press(Key.Escape));
        game.Stage.Until(() => Screens.CurrentScreen is AgeGateScreen { IsActive: true });
    }

    /// <summary>The restart closes all pages.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void TheAgeIsAskedForAfterTheRestartThatAnErrorOffers(bool isAskedBefore)
    {
        using var game = new StartedGame(isGrownUp: false);
        game.Stage.Until(() => isAskedBefore ? Screens.CurrentScreen is AgeGateScreen { IsActive: true } : Services.User.IsReady);
        AppErrorsHandler.Report(new TimeoutException());
        game.Stage.Until(() => Screens.IsInStack<ErrorPopup>());
        game.Stage.Run(1);
        Assert.IsType<ErrorPopup>(Screens.CurrentScreen);

        var (hasRestarted, isAskedTooEarly) = (false, false);
        Screens.Opened += page => isAskedTooEarly |= page is AgeGateScreen && !hasRestarted;
        Screens.GoBack();
        game.Stage.Until(() =>
        {
            hasRestarted |= SceneExtensions.CurrentSceneName == SceneLoader.RestartAppScene;
            return hasRestarted && Screens.CurrentScreen is AgeGateScreen { IsActive: true };
        });
        Assert.False(isAskedTooEarly);
    }

    [Fact]
    public void NoDialogueCoversAnErrorOnTheWayIntoTheGame()
    {
        using var game = StartedGame.AtTitlePage("kettra_boxen");
        var opened = new List<BaseScreen>();
        Screens.Opened += opened.Add;
        LoginScreen.GetPresenter().OnEnter();
        game.Stage.Until(() => Screens.CurrentScreen is TransitionScreen { IsActive: true });
        AppErrorsHandler.Report(new TimeoutException());
        game.Stage.Run(2);
        Assert.IsType<ErrorPopup>(Screens.CurrentScreen);
        Assert.Empty(opened.OfType<DialogPopup>());
    }

    [Fact]
    public void AMissingBackupIsNotMentioned() =>
        Assert.NotEqual(StartNotices.KeyOf(new(NoticeKind.Damaged, "game", "copy")), StartNotices.KeyOf(new(NoticeKind.Damaged, "game", null)));

    [Fact]
    public void SigningOutLeadsToThePageForSigningIn()
    {
        using var game = StartedGame.AtTitlePage();
        game.Stage.Finish(Services.User.Execute(new PlayerResetTutorialCommand())); // the guest has not completed the lesson
        game.Stage.Finish(PublisherAccounts.SignOut());
        game.Stage.Until(() => Screens.CurrentScreen is LoginScreen { IsActive: true } && !Preloader.Exist());
        Assert.False(Services.Tutorial.IsRunningRace);
    }

    /// <summary>Players with an account may already have cars, and know how to race.</summary>
    [Fact]
    public void PlayersCanSignInBeforeTheFirstLesson()
    {
        using var game = new StartedGame(publisher: new TestPublisher());
        game.Stage.Until(() => Screens.CurrentScreen is LoginScreen { IsActive: true } && !Preloader.Exist());
        Assert.Equal(LoginScreenModel.Section.Login, LoginScreen.GetPresenter().Model.CurrentSection);

        LoginScreen.GetPresenter().OnCloseLogin();
        game.Stage.Until(() => DragRace.Current is { IsSetUp: true });
        Assert.True(Services.Tutorial.IsRunningRace);
    }

    /// <summary>The browser returns from a sign-in. The account's next race would be taken for the lesson, in which players cannot shift at first.</summary>
    [Fact]
    public void ALessonThatIsInterruptedWhileItLoadsIsOver()
    {
        using var game = new StartedGame();
        game.Stage.Until(() => DragRace.Current is not null);
        game.Stage.Finish(Services.Navigator.CleanAndGoToLogin(switchAccount: false));
        Assert.False(Services.Tutorial.IsRunningRace);
    }

    /// <summary>Guests accept the terms on this page.</summary>
    [Theory]
    [InlineData(false, typeof(LoginScreen))]
    [InlineData(true, typeof(CarDealerScreen))]
    public void TheTitlePageIsOnlyShownAgainToPlayersWhoHaveNotEntered(bool signsIn, Type next)
    {
        using var game = new StartedGame(publisher: new TestPublisher());
        game.Stage.Until(() => Screens.CurrentScreen is LoginScreen { IsActive: true } && !Preloader.Exist());
        if (signsIn)
        {
            game.Stage.Finish(Services.Server.AuthUser.CodeChallengeOrvaneAccount());
            var isRead = false;
            Services.User.OnInitialized += () => isRead = true;
            Services.Server.AuthUser.OnDeepLinkAuthUser("good");
            game.Stage.Until(() => isRead && PublisherAccounts.IsSignedIn);
            LoginScreen.GetPresenter().OnEnter();
            game.Stage.Run(.2);
            Assert.True(LoginScreen.Screen.View!.AgreeButton.Object.ActiveSelf); // the page does not change while it fades out
        }
        else LoginScreen.GetPresenter().OnCloseLogin();
        game.Stage.Until(() => DragRace.Current is { IsSetUp: true });

        game.Stage.Finish(Services.Navigator.CleanAndLeaveLesson());
        game.Stage.Until(() => Screens.CurrentScreen is { IsActive: true } && !Preloader.Exist());
        Assert.IsType(next, Screens.CurrentScreen);
    }

    /// <summary>The device has continued with an account on the server, which is unknown here.</summary>
    [Fact]
    public void APlayerWhoReturnsFromAServerFindsTheirOwnProfile()
    {
        IBackEndLink own = null!;
        string? player;
        using (var before = new StartedGame(connect: link => own = link))
        {
            before.Stage.Until(() => Services.User.IsReady);
            player = Services.User.Id;
        }
        using var game = new StartedGame(connect: _ => own);
        AppData.Preferences.Set(AuthManager.UserIdPrefsKey, $"{Guid.NewGuid()}");
        game.Stage.Until(() => Services.User.IsReady);
        Assert.Equal(player, Services.User.Id);
    }

    [Theory, InlineData(Key.Return), InlineData(Key.Escape)]
    public void APlayerWhoContinuedElsewhereCanRestartHere(Key key)
    {
        using var game = StartedGame.AtTitlePage("kettra_boxen");
        AppErrorsHandler.Report(new ApplicationException(SessionErrors.AnotherSession));
        game.Stage.Until(() => Screens.CurrentScreen is ErrorPopup { IsActive: true, Planimator.Playing: false } && Screens.IsInputEnabled);
        game.Stage.Step();

        Input.Feed(InputEvent.Press(key));
        game.Stage.Step();
        Input.Feed(InputEvent.Release(key));
        game.Stage.Until(() => !Screens.IsInStack<LoginScreen>());
        game.Stage.Until(() => Screens.CurrentScreen is LoginScreen { IsActive: true } && !Preloader.Exist());
        Assert.True(Services.User.IsReady);
    }

    /// <summary>The title page would have no player, and never lead into the game.</summary>
    [Fact]
    public void APlayerWhoContinuedElsewhereWithANewerVersionMustUpdate()
    {
        OlderGame link = null!;
        using var game = new StartedGame(isGrownUp: false, inner => link = new(((InProcessLink)inner).Core));
        game.Stage.Until(() => Screens.CurrentScreen is AgeGateScreen { IsActive: true });
        link.AppVersion = new(0, 1);
        AppErrorsHandler.Report(new ApplicationException(SessionErrors.AnotherSession));
        game.Stage.Until(() => Screens.CurrentScreen is ErrorPopup { IsActive: true, Planimator.Playing: false } && Screens.IsInputEnabled);

        Screens.GoBack();
        game.Stage.Until(() => Screens.CurrentScreen is MinVersionScreen { IsActive: true } && SceneLoader.IsFirstScene && !Preloader.Exist());
        game.Stage.Run(1);
        Assert.Equal([MinVersionScreen.Screen], Screens.Stack);
    }

    /// <summary>The page asks what to do with unsaved changes. The restart must not depend on the answer.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void UnsavedChangesDoNotPreventARestart(bool answers)
    {
        using var game = StartedGame.AtTitlePage("kettra_boxen");
        game.Stage.Finish(Services.Navigator.CleanAndGoToTuning());
        game.Stage.Until(() => Screens.CurrentScreen is TuningScreen { IsActive: true } && !Preloader.Exist());
        TuningScreen.GetPresenter().OnPowerTractionSliderChanged(.9f);
        TryAgain(game.Stage);
        game.Stage.Until(() => Screens.CurrentScreen is ConfirmPopup { IsActive: true, Planimator.Playing: false } && Screens.IsInputEnabled);

        if (answers) ConfirmPopup.GetPresenter().OnCancel();
        else Screens.GoBack();
        game.Stage.Until(() => Screens.CurrentScreen is LoginScreen { IsActive: true } && !Preloader.Exist());
        Assert.Equal([LoginScreen.Screen], Screens.Stack);
    }

    /// <summary>The player has paid, and the connection is broken.</summary>
    [Fact]
    public void APurchaseWithoutAResponseDoesNotPreventARestart()
    {
        using var game = StartedGame.AtTitlePage("kettra_boxen");
        game.Stage.Finish(Services.Navigator.CleanAndGoToGarage());
        game.Stage.Finish(ShopScreen.Open());
        ShopRandomBoxConfirmPopup.Show(new(), static _ => new TaskCompletionSource<IssuedInventory?>().Task);
        game.Stage.Until(() => Screens.CurrentScreen is ShopRandomBoxConfirmPopup { IsActive: true, Planimator.Playing: false } && !Preloader.Exist());
        ShopRandomBoxConfirmPopup.Screen.View!.OnBuyButtonClick();

        TryAgain(game.Stage);
        game.Stage.Until(() => Screens.CurrentScreen is LoginScreen { IsActive: true } && !Preloader.Exist());
        Assert.Equal([LoginScreen.Screen], Screens.Stack);
    }

    [Fact]
    public void AnErrorThatANewSceneHasClosedIsShownAgain()
    {
        using var stage = new GameStage();
        AppErrorsHandler.Create();
        Scenes.Find<AppErrorsHandler>()!.ShowToPlayer(new TimeoutException());
        stage.Until(() => Screens.CurrentScreen is ErrorPopup { IsActive: true });
        Screens.CloseAll();
        stage.Step();
        stage.Until(() => Screens.CurrentScreen is ErrorPopup { IsActive: true });
    }

    /// <summary>The pages that open one after another must not bury it, because no further error would be shown then.</summary>
    [Fact]
    public void AnErrorOnTheWayToAnotherPageStaysVisible()
    {
        using var game = StartedGame.AtTitlePage("kettra_boxen");
        var navigation = Services.Navigator.CleanAndGoToTuning();
        AppErrorsHandler.Report(new TimeoutException());
        game.Stage.Finish(navigation);
        game.Stage.Until(() => !Preloader.Exist());
        Assert.IsType<ErrorPopup>(Screens.CurrentScreen);
    }

    /// <summary>The second press reaches the button while it fades out, because another page has enabled input again.</summary>
    [Fact]
    public void PressingTwiceRestartsOnce()
    {
        using var stage = new GameStage();
        AppErrorsHandler.Create();
        var ways = DispatchProxy.Create<INavigator, HangingNavigator>();
        Services.Set(ways);
        Scenes.Find<AppErrorsHandler>()!.ShowToPlayer(new TimeoutException());
        stage.Until(() => Screens.CurrentScreen is ErrorPopup { IsActive: true });
        var button = ErrorPopup.Screen.Object.GetAllBelow<Button>().Single(static button => button.IsUsable);
        for (var i = 0; i < 2; i++) ((IPointerClick)button).OnPointerClick(new());
        Assert.Equal(1, ((HangingNavigator)ways).Calls);
    }

    /// <summary>The player skipped the lesson at first, and has driven many races since.</summary>
    [Fact]
    public void PlayersWithACarAreNeverSentBackToTheLesson()
    {
        using var game = StartedGame.AtTitlePage("kettra_boxen");
        game.Stage.Finish(Services.User.Execute(new PlayerResetTutorialCommand()));
        game.Stage.Run(1); // the first start has been completed
        game.Stage.Finish(StartScene.RunGame());
        Assert.False(Services.Tutorial.IsRunningRace);
    }

    [Theory]
    [InlineData(typeof(MainScreen), "kettra_boxen")]
    [InlineData(typeof(CarDealerScreen))]
    public void TheTitlePageLeadsHomeOrToTheFirstCar(Type screen, params string[] cars)
    {
        using var game = StartedGame.AtTitlePage(cars);
        Assert.Equal([LoginScreen.Screen], Screens.Stack);

        game.Stage.Finish(Services.Navigator.CleanAndGoToGarage());
        game.Stage.Until(() => !Preloader.Exist());

        Assert.Equal(screen, Assert.Single(Screens.Stack).GetType());
        Assert.Empty(game.Stage.Errors);
    }

    [Theory]
    [InlineData("kettra_boxen")]
    [InlineData("mizara_kado")] // sold in the meantime, on another device
    [InlineData("no_such_car")]
    public void ThePlayersLastCarIsBehindTheTitlePage(string last)
    {
        using var game = StartedGame.AtTitlePage("kettra_boxen");
        Scenes.Load("Test/Empty");
        AppData.Preferences.Set("LastCar", last);
        TitlePlace.Prepare();
        game.Stage.Finish(TitlePlace.Build());
        Assert.Equal("kettra_boxen", Assert.Single(Scenes.FindAll<ShownCar>()).Asset);
    }

    [Fact]
    public void BehindTheTitlePageTheCarStandsOnTheWheelsThatThePlayerBought()
    {
        using var game = StartedGame.AtTitlePage("kettra_boxen");
        var car = Services.User.CurrentCar!.State;
        car.Customization = car.Customization with { BodyKits = new() { FrontWheels = CustomizationVariant.A } };
        game.Stage.Finish(TitlePlace.Build());
        game.Stage.Step();
        Assert.All(Scenes.Find<ShownCar>()!.Car!.Geometry!.Wheels, static wheel => Assert.InRange(wheel.Locator.Position.Y - wheel.Radius, -.02f, .02f));
    }

    [Fact]
    public void BeforeTheFirstCarTheLessonsCarIsShown()
    {
        using var game = StartedGame.AtTitlePage();
        Assert.Equal(Services.Tutorial.TutorialRaceCar.AssetName, Assert.Single(Scenes.FindAll<ShownCar>()).Asset);
    }

    [Fact]
    public void AnErrorIsReportedOnceAndCanBeRetried()
    {
        var attempts = 0;
        using var game = new StartedGame(isGrownUp: false, link => ++attempts == 1 ? throw new FileNotFoundException("city.package is missing") : link);
        game.Stage.Until(() => Screens.CurrentScreen is ErrorPopup { IsActive: true });
        Assert.Contains("city.package is missing", ErrorPopup.Screen.Message.Text);
        Assert.Contains("lbl_start_failed".Localize(), ErrorPopup.Screen.Message.Text);
        Assert.Equal(2, Screens.Count); // above the splash screen
        game.Stage.Run(1);

        Input.Feed(InputEvent.Press(Key.Return));
        game.Stage.Step();
        Input.Feed(InputEvent.Release(Key.Return));
        game.Stage.Until(() => Screens.CurrentScreen is AgeGateScreen { IsActive: true });

        Assert.Equal(2, attempts);
        Assert.True(Services.IsInitialized && SceneLoader.IsFirstScene);
    }

    [Fact]
    public void MissingGameFilesAreReportedWithASolutionInsteadOfAFileName()
    {
        using var stage = new GameStage();
        AppErrorsHandler.Create();
        Scenes.Find<AppErrorsHandler>()!.ShowToPlayer(Assert.Throws<BalanceContentException>(static () => GameContent.ReadFile("Balance/Gone")));
        stage.Until(() => Screens.CurrentScreen is ErrorPopup { IsActive: true });
        Assert.StartsWith("lbl_start_install".Localize(), ErrorPopup.Screen.Message.Text);
        Assert.DoesNotContain("Balance/Gone", ErrorPopup.Screen.Message.Text);
        Assert.Throws<BalanceContentException>(static () => EmbeddedBackEnd.LoadCars("Gone")); // missing cars have the same solution
    }

    /// <summary>The player can do something about the connection, but not about what else has failed because of it.</summary>
    [Fact]
    public void AnErrorThatALostConnectionHasCausedIsReportedAsOne()
    {
        using var stage = new GameStage();
        AppErrorsHandler.Create();
        Scenes.Find<AppErrorsHandler>()!.ShowToPlayer(new InvalidOperationException("Failed to initialize player", new HttpRequestException()));
        stage.Until(() => Screens.CurrentScreen is ErrorPopup { IsActive: true });
        Assert.Equal("lbl_connection_error_body".Localize(), ErrorPopup.Screen.Message.Text);
    }

    /// <summary>Otherwise, the player would be stuck on a black screen between two scenes.</summary>
    [Fact]
    public void ARetryThatFailsIsAlsoReported()
    {
        using var stage = new GameStage();
        AppErrorsHandler.Create();
        for (var attempt = 0; attempt < 2; attempt++)
        {
            Scenes.Find<AppErrorsHandler>()!.ShowToPlayer(new TimeoutException());
            stage.Until(() => Screens.CurrentScreen is ErrorPopup { IsActive: true });
            ErrorPopup.Close().Forget();
        }
    }

    [Theory]
    [InlineData("", "1.2.0", true)]
    [InlineData("1.2.0\n", "1.2.0", true)]
    [InlineData("1.2.1", "1.2.0", false)]
    [InlineData("1.10", "1.9", false)]
    [InlineData("1.2.0", "1.2", false)]
    public void OnlyANewerVersionIsRequired(string answer, string version, bool isSatisfied) =>
        Assert.Equal(isSatisfied, Services.IsSatisfied(answer, version));

    [Theory]
    [InlineData("", "quarter-to-midnight/First")]
    [InlineData("World/Strip", "quarter-to-midnight/World/Strip")]
    [InlineData("--profile mika", "quarter-to-midnight-mika/First")]
    [InlineData("--profile ../mika", null)]
    [InlineData("--profile", null)]
    public void AProfileHasItsOwnFolder(string arguments, string? expected)
    {
        var options = StartOptions.Read(arguments.Split(' ', StringSplitOptions.RemoveEmptyEntries), "First");
        Assert.Equal(expected, options is null ? null : $"{options.DataFolder}/{options.Scene}");
    }

    /// <summary>Web pages can create such links, and desktops treat special characters in different ways.</summary>
    [Theory]
    [InlineData("quartertomidnight://oauth2/callback?code=abc")]
    [InlineData("--debug QuarterToMidnight:x Cheats")]
    public void ALinkCannotAddOtherArguments(string arguments)
    {
        var options = StartOptions.Read(arguments.Split(' '), "First")!;
        Assert.Contains(options.Link, arguments.Split(' '));
        Assert.Equal(new StartOptions("quarter-to-midnight", "First", Link: options.Link), options);
    }

    [Fact]
    public void ALinkThatCannotReachTheRunningGameDoesNotStartASecondOne() => Assert.Null(StartOptions.Read([$"quartertomidnight:{new string('x', 5000)}"], "First"));

    /// <summary>Retries as the message about a lost connection offers it.</summary>
    private static void TryAgain(GameStage stage)
    {
        AppErrorsHandler.Report(new TimeoutException());
        stage.Until(static () => Screens.CurrentScreen is ErrorPopup { IsActive: true, Planimator.Playing: false } && Screens.IsInputEnabled);
        Screens.GoBack();
    }

    private sealed class OlderGame(BackEndCore core) : InProcessLink(core), IBackEndLink
    {
        public new Version AppVersion { get; set; } = core.AppVersion;
    }

    /// <summary>A navigator whose screens never open.</summary>
    public class HangingNavigator : DispatchProxy
    {
        public int Calls { get; private set; }

        protected override object? Invoke(MethodInfo? method, object?[]? arguments)
        {
            Calls++;
            return new TaskCompletionSource().Task;
        }
    }
}
