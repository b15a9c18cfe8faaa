using System.Diagnostics;
using QVX.Presentation;
using QVX.Race;
using QVX.Tools;
using QVX.UI;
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
    public void TheStripIsCoveredUntilBothCarsStandOnItAndThenAKeyBeginsTheRace()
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
    public void OfCarsPickedInHasteTheLastOneStands()
    {
        var place = new StandingCar();
        Scenes.Active.Add(new SceneObject("place") { place });

        Task[] shown = [place.Show("mizara_kado"), place.Show("tessik_nimbo"), place.Show("velletto_sparra")];
        StepUntil(() => shown.All(task => task.IsCompleted));

        Assert.Equal("velletto_sparra", Assert.Single(Scenes.FindAll<ShownCar>()).Asset);
    }

    /// <summary>Cars are modelled on other threads, which take their time on a busy machine.</summary>
    private void StepUntil(Func<bool> condition)
    {
        for (var begun = Stopwatch.GetTimestamp(); !condition(); Thread.Yield())
        {
            Assert.True(!Patience.IsOver(begun), "It did not come to that.");
            _loop.Step(1 / 60.0, draws: false);
        }
    }
}
