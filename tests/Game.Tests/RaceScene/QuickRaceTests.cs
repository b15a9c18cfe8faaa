using QVX.Presentation;
using QVX.Race;
using QVX.Tools;
using QVX.UI;
using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests;

/// <summary>The developers' way into a race.</summary>
public sealed class QuickRaceTests : IDisposable
{
    private readonly GameLoop _loop = new();

    public QuickRaceTests()
    {
        GameApp.Register();
        Catalogue.Add(typeof(GameStage).Assembly);
    }

    public void Dispose() => _loop.Dispose();

    [Fact]
    public void TheStripIsHiddenUntilBothCarsAreOnItAndThenAKeyStartsTheRace()
    {
        Scenes.Load("Test/Empty");
        SceneLoader.LoadRace(QuickRace.SceneName).Forget();
        StepUntil(() => Scenes.Find<StartPanel>() is not null);
        StepUntil(() =>
        {
            Assert.Equal(Screens.Count == 0, Scenes.Find<StartPanel>()!.Get<ScreenLayer>()!.TakesPointer);
            return Screens.Count == 0;
        });
        Assert.Equal(2, Scenes.FindAll<ShownCar>().Count());

        Input.Feed(InputEvent.Press(Key.Return));
        _loop.Step(1 / 60.0, draws: false);
        Input.Feed(InputEvent.Release(Key.Return));
        StepUntil(() => Screens.CurrentScreen is LoadingScreen);
    }

    [Fact]
    public void OfSeveralCarsSelectedQuicklyTheLastOneIsShown()
    {
        var place = new StandingCar();
        Scenes.Active.Add(new SceneObject("place") { place });

        Task[] shown = [place.Show("mizara_kado"), place.Show("tessik_nimbo"), place.Show("velletto_sparra")];
        StepUntil(() => shown.All(task => task.IsCompleted));

        Assert.Equal("velletto_sparra", Assert.Single(Scenes.FindAll<ShownCar>()).Asset);
    }

    /// <summary>The HUD is drawn once in advance, so that the first second of driving does not stutter.</summary>
    [Fact]
    public void TheHudDrawnInAdvanceIsNeverVisible()
    {
        Scenes.Load("Test/Empty");
        _loop.Step(1 / 60.0, draws: false);
        new QuickRace().Start();
        StepUntil(() => Scenes.Find<RpmDial>() is not null);

        var sheet = Scenes.Find<RpmDial>()!.Transform.Root.Object;
        var covered = Draw();
        sheet.SetActive(false);
        Assert.Equal(covered, Draw());
        Screens.CurrentScreen!.Object.SetActive(false);
        var nothing = Draw();
        sheet.SetActive(true);
        Assert.NotEqual(nothing, Draw()); // it would have been visible without the cover

        StepUntil(() => DragRace.Current is { IsVisible: true });
        Assert.Null(Scenes.Find<RpmDial>());
    }

    private byte[] Draw()
    {
        using var picture = new SKBitmap(new SKImageInfo(1920, 1080));
        using var canvas = new SKCanvas(picture);
        canvas.Clear(SKColors.Black);
        _loop.Part<UserInterface>().Draw(canvas);
        return picture.Bytes;
    }

    private void StepUntil(Func<bool> condition) => TestWait.Until(condition, () => _loop.Step(1 / 60.0, draws: false));
}
