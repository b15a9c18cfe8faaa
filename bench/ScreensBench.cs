/*
 * Measures two costs of the interface, opening a screen and scrolling a long list, by stepping a
 * game loop by hand. Build sets up one loop and one canvas, which both benchmarks share, and List
 * assigns the scroll view that ScrollingFrame drives. BenchScreen is the screen that OpenScreen
 * opens and unloads; its template makes 10 panels of 15 buttons, the 150 controls.
 */
using System.Numerics;
using BenchmarkDotNet.Attributes;
using QVX;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace Bench;

/// <summary>Opening a screen of 150 controls, and a frame of a scrolling list of 500 rows, without rendering.</summary>
[MemoryDiagnoser]
public class ScreensBench
{
    private const double FrameSeconds = 1 / 60.0;

    private GameLoop _loop = null!;
    private ScrollView _scroll = null!;

    [GlobalSetup]
    public void Build()
    {
        GameApp.Register();
        Catalogue.Add(typeof(ScreensBench).Assembly);
        _loop = new GameLoop();
        Screens.Initialization();
        Scenes.Active.Add(new SceneObject("canvas") { new Canvas(), List() });
        // One pass takes about 1,400 frames: 500 rows of 84 + 12 units are 48,000, less the view's
        // 872, at 2000 / 60 = 33 units a frame. So 3000 frames go through the list about twice,
        // and the rows it needs exist before measuring starts.
        for (var i = 0; i < 3000; i++) ScrollingFrame();
    }

    [GlobalCleanup]
    public void End() => _loop.Dispose();

    /// <summary>From the call until the screen's first frame. The screen is created from its template each time.</summary>
    [Benchmark]
    public void OpenScreen()
    {
        // The task ends only after the screen is closed, so it is kept here and awaited by
        // stepping the loop after CloseAll.
        var opening = BenchScreen.Open();
        while (!BenchScreen.Screen.IsActive) _loop.Step(FrameSeconds);
        Screens.CloseAll();
        while (!opening.IsCompleted) _loop.Step(FrameSeconds);
        Screens.UnloadAllScreens(excludeCurrent: false);
    }

    [Benchmark]
    public void ScrollingFrame()
    {
        // Scrolls up and down through the whole list, a third of a row per frame.
        var position = _scroll.Position.Y;
        // The speed is set only within 2% of either end and has to last for the whole way between
        // them. A positive speed lowers the position, so it is used near 1.
        if (position is > .98f or < .02f) _scroll.Velocity = new(0, position > .5f ? 2000 : -2000);
        _loop.Step(FrameSeconds, draws: false);
    }

    private SceneObject List()
    {
        var content = Place.Across(0, 0);
        var rows = new UIScrollOptimization { DefaultHeight = 84, Spacing = 12 };
        _scroll = new ScrollView { Content = content, Deceleration = 1 };
        var free = new Stack<RectTransform>();
        rows.Init(
            index =>
            {
                // A row is built and added to the parent only when no released one is waiting.
                // Released rows stay in the parent and merely get a new number when they are used
                // again.
                if (!free.TryPop(out var row)) rows.Object.Add((row = (RectTransform)Row().Transform).Object);
                row.Get<Label>()!.SetNumber(index);
                return row;
            },
            (_, row) => free.Push(row));
        rows.ReserveItems(500);
        return new("view") { Place.At(516, 144, 888, 872), new Mask(), _scroll, new SceneObject("rows") { content, rows, new FitContent() } };
    }

    private static SceneObject Row() => new("row")
    {
        Place.Size(height: 84), new Label { Role = Style.Figure },
        new SceneObject("button") { new Button { Role = Style.Row } },
    };
}

public sealed class BenchScreen : BaseScreen<BenchScreen>
{
    [Address("Screens/BenchScreen")]
    private static SceneObject Template()
    {
        var screen = new SceneObject("bench") { new BenchScreen() };
        for (var i = 0; i < 10; i++)
        {
            var panel = new SceneObject($"panel {i}") { Place.OnScreen(i * 190, 144, 180, 872), new Panel(), new Column { Spacing = 8 } };
            for (var j = 0; j < 15; j++) panel.Add(new SceneObject("button") { Place.Size(160, 48), new Button { Text = $"{j}" } });
            screen.Add(panel);
        }
        return Motion.Screen(screen);
    }
}
