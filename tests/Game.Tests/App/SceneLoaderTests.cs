using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests;

public sealed class SceneLoaderTests : IDisposable
{
    [ThreadStatic] private static bool _isDamaged;

    private readonly GameStage _game = new();

    public void Dispose()
    {
        _game.Dispose();
        _isDamaged = false;
    }

    [Address("Test/Damaged")]
    private static SceneObject[] Damaged() => _isDamaged ? throw new InvalidDataException("a wall is missing") : [];

    [Address("Test/Impatient")]
    private static SceneObject[] Impatient() => [new("impatient") { new SceneSwitcher() }];

    /// <summary>Loads another scene while it is waking.</summary>
    private sealed class SceneSwitcher : Component
    {
        protected override void OnWake() => SceneLoader.Load("Test/Empty", unloadScreens: true, autoCloseLoadingScreen: true).Forget();
    }

    private sealed class Room : BaseScreen<Room>
    {
        [Address("Screens/Room")]
        private static SceneObject Template() => Motion.Screen(new("room")
        {
            new RectTransform(), new Room { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } }, new SceneObject("wall") { Place.Fill() },
        });
    }

    private sealed class Hall : BaseScreen<Hall>
    {
        [Address("Screens/Hall")]
        private static SceneObject Template() => Motion.Screen(new("hall")
        {
            new RectTransform(), new Hall { Options = { AdditiveScene = SceneLoader.HomeSceneName } }, new SceneObject("wall") { Place.Fill() },
        });
    }

    /// <summary>A page that waits for its images.</summary>
    private sealed class Page : BaseScreen<Page>
    {
        public readonly TaskCompletionSource Pictures = new();

        protected override Task AsyncActivate() => Pictures.Task;

        [Address("Screens/Page")]
        private static SceneObject Template() => new("page") { new RectTransform(), new Page() };
    }

    [Theory]
    [InlineData("Garage", true, "Garage")]
    [InlineData("CarShop", true, "CarShop")]
    [InlineData("HomeScreen", true, "HomeScreen")] // is already loaded
    [InlineData("Nowhere", false, "HomeScreen")]
    [InlineData("Test/Damaged", false, "HomeScreen")]
    [InlineData("Test/Empty", true, "")]
    [InlineData("Test/Impatient", false, "")] // replaced by the scene that it requests itself
    public void EveryLoadEndsAndLeavesNoLoadingScreen(string scene, bool isLoaded, string seen)
    {
        _isDamaged = true;
        Assert.True(_game.Finish(SceneLoader.Load("HomeScreen", false, true)));
        _game.Run(1);

        Assert.Equal(isLoaded, _game.Finish(SceneLoader.Load(scene, false, true)));
        _game.Until(() => !Preloader.Exist());

        Assert.Equal(seen, AdditiveScene.ActiveScene);
        Assert.Equal(seen == "" ? 0 : 1, Scenes.FindAll<AdditiveScene>().Count(room => room.Content.ActiveInHierarchy));
    }

    [Fact]
    public void ATipStaysLongEnoughToBeRead()
    {
        var opened = LoadingScreen.Open();
        _game.Until(() => LoadingScreen.Screen.IsActive);
        var since = GameTime.UnscaledNow;
        _game.Finish(opened);
        Assert.True(_game.Finish(SceneLoader.Load("Garage", false, true)));
        Assert.InRange(GameTime.UnscaledNow - since, 1.95, 2.5);
    }

    [Fact]
    public void TheLoadingScreenStaysUntilThePageIsVisible()
    {
        _game.Finish(LoadingScreen.Open());
        var opened = Page.Open();
        _game.Run(1);
        Assert.True(LoadingScreen.Screen.IsActive);

        Page.Screen.Pictures.SetResult();
        _game.Finish(opened);
        _game.Until(() => !Preloader.Exist() && Screens.IsInputEnabled);
        Assert.Equal([Page.Screen], Screens.Stack);
    }

    [Fact]
    public void NoSceneIsVisibleWithoutItsScreenOnTheWayToAnother()
    {
        _game.Finish(Room.Open());
        _game.Until(static () => !Preloader.Exist());
        Go(Hall.Open());
        Go(Hall.Close());
        Assert.Equal([Room.Screen], Screens.Stack);
        Assert.Empty(_game.Errors);

        void Go(Task way)
        {
            _game.Until(() =>
            {
                Assert.True(Hall.Screen.IsActive || Room.Screen.IsActive || TransitionScreen.Screen.IsActive);
                return way.IsCompleted && !Preloader.Exist() && Screens.IsInputEnabled;
            });
        }
    }

    [Fact]
    public void ALoadThatIsReplacedEndsImmediately()
    {
        var first = SceneLoader.Load("Garage", false, true);
        _game.Step();
        var second = SceneLoader.Load("CarShop", false, true);
        Assert.Same(second, SceneLoader.Load("CarShop", false, true));
        _game.Until(() => LoadingSceneManager.LoadingInProgress);

        Assert.False(_game.Finish(first));
        Assert.True(_game.Finish(second));
        Assert.Equal("CarShop", AdditiveScene.ActiveScene);
        Assert.False(LoadingSceneManager.LoadingInProgress);
    }

    /// <summary>Tests returning while the screen is still fading out, and once it is black.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void TheSceneRequestedLastIsShown(bool isCovered)
    {
        _game.Finish(SceneLoader.Load("Garage", false, true));
        if (isCovered) _game.Finish(TransitionScreen.Show());

        var left = SceneLoader.Load("CarShop", false, true);
        Assert.True(_game.Finish(SceneLoader.Load("Garage", false, true)));
        _game.Run(1);
        Assert.Equal((false, "Garage"), (_game.Finish(left), AdditiveScene.ActiveScene));
        Assert.Equal("Garage", Scenes.FindAll<AdditiveScene>().Single(room => room.Content.ActiveInHierarchy).Object.Scene!.Name);
    }

    [Fact]
    public void ReturningOnTheWayToAnotherSceneKeepsTheOldOne()
    {
        _game.Finish(SceneLoader.Load("HomeScreen", false, true));
        var away = SceneLoader.Load("Garage", false, true);
        _game.Step();
        var back = SceneLoader.Load("HomeScreen", false, true);
        Assert.Same(back, SceneLoader.Load("HomeScreen", false, true)); // still visible, but the other one is about to replace it
        Assert.True(_game.Finish(back));
        Assert.False(_game.Finish(away));
        _game.Until(() => !LoadingSceneManager.LoadingInProgress && !Preloader.Exist());
        Assert.Equal("HomeScreen", AdditiveScene.ActiveScene);
    }

    [Fact]
    public void ALoadedSceneIsOnlyReloadedOnRequest()
    {
        Assert.True(_game.Finish(SceneLoader.Load("Test/Impatient", true, true)) || _game.Finish(SceneLoader.Load("Test/Empty", true, true)));
        Assert.False(_game.Finish(SceneLoader.Load("Test/Empty", true, true)));
        LoadingSceneManager.ResetLoadedScene();
        Assert.True(_game.Finish(SceneLoader.Load("Test/Empty", true, true)));
    }

    [Fact]
    public void AScreenAppearsInFrontOfItsSceneAndReturningLoadsNothing()
    {
        _game.Finish(TransitionScreen.Show());
        var opened = Room.Open();
        // No empty frame may be visible between the loading screen and the room.
        _game.Until(() =>
        {
            Assert.True(TransitionScreen.Screen.IsActive || AdditiveScene.ActiveScene == "Garage");
            return opened.IsCompleted;
        });
        _game.Until(() => !Preloader.Exist());
        Assert.Equal([Room.Screen], Screens.Stack);

        var garage = Scenes.Find<AdditiveScene>();
        Assert.True(_game.Finish(SceneLoader.Load("CarShop", false, true)));
        Assert.Equal("CarShop", AdditiveScene.ActiveScene);
        Assert.True(_game.Finish(SceneLoader.Load("Garage", false, true)));
        Assert.Same(garage, Scenes.FindAll<AdditiveScene>().Single(room => room.Content.ActiveInHierarchy));
        Assert.Empty(_game.Errors);
    }
}
