/*
 * Measures the reaction of the tuning screen to its gear slider. Build signs in a demo player,
 * opens the screen for that player's current car and lets it settle for 200 frames. It then runs
 * the benchmark method once and stops with an exception if the chart's lines stay the same, so
 * that a run without effect is not measured.
 */
using BenchmarkDotNet.Attributes;
using QVX;
using QVX.UI;
using Vantra;

namespace Bench;

/// <summary>Moves a slider of the tuning screen by one step, which updates all figures and the chart, without rendering.</summary>
public class TuningBench
{
    private GameLoop _loop = null!;
    private int _step;

    [GlobalSetup]
    public void Build()
    {
        GameApp.Register();
        _loop = new GameLoop();
        Screens.Initialization();
        Finish(Open());
        for (var i = 0; i < 200; i++) _loop.Step(1 / 60.0, draws: false);
        var before = TuningScreen.Screen.View!.Chart.Chart.Lines;
        GearSlider();
        if (TuningScreen.Screen.View.Chart.Chart.Lines == before) throw new InvalidOperationException("The chart did not change.");

        static async Task Open()
        {
            var player = await DemoPlayer.SignIn("selvane_aurel");
            TuningScreen.Screen.Options.AdditiveScene = "";
            await TuningScreen.OpenForCar(player.Game.CurrentCar!.Id);
        }
    }

    [GlobalCleanup]
    public void End() => _loop.Dispose();

    [Benchmark]
    public void GearSlider()
    {
        // The value runs from 1.500 to 1.599 in steps of 0.001 and then starts again, so two calls
        // in a row never send the same one.
        TuningScreen.Screen.Presenter.OnGearSliderChanged(2, 1.5f + .001f * (++_step % 100));
        _loop.Step(1 / 60.0, draws: false);
    }

    private void Finish(Task task)
    {
        while (!task.IsCompleted) _loop.Step(1 / 60.0, draws: false);
        // Rethrows the exception of a failed task, which IsCompleted alone would hide.
        task.GetAwaiter().GetResult();
    }
}
