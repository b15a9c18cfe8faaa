using BenchmarkDotNet.Attributes;
using Game.Debug;
using QVX;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace Bench;

/// <summary>
/// A frame of a screen with 300 controls. The window is tiny, so that CPU time dominates; without a graphics card, most of a redraw is
/// still spent in the software renderer. Targets: 0.03 ms when nothing changes, 1.6 ms with everything redrawn on a graphics card;
/// nothing allocated except 100 bytes for each part of the screen when it is redrawn.
/// </summary>
[MemoryDiagnoser]
public class UiBench
{
    private const int Controls = 300;

    private readonly Label[] _labels = new Label[Controls / 3];
    private GameHost _host = null!;
    private int _frame;

    /// <summary>How many numbers change per frame.</summary>
    [Params(0, 1, Controls / 3)] public int Changes;

    /// <summary>Whether the developer menu exists. While closed, it must not cost anything.</summary>
    [Params(false, true)] public bool HasMenu;

    [GlobalSetup]
    public void Build()
    {
        GameApp.Register();
        _host = new("bench", 64, 36, offscreen: true);
        var screen = new SceneObject("screen") { new ScreenLayer() };
        for (var i = 0; i < _labels.Length; i++) screen.Add(Row(i));
        Scenes.Active.Add(new SceneObject("canvas") { new Canvas(), screen });
        if (HasMenu) DebugMenu.Create([]);
        for (var i = 0; i < 100; i++) Frame();
    }

    [GlobalCleanup]
    public void End() => _host.Dispose();

    [Benchmark]
    public void Frame()
    {
        _frame++;
        for (var i = 0; i < Changes; i++) _labels[i].SetNumber(10_000 + _frame % 1000);
        _host.Step(1 / 60.0);
    }

    private SceneObject Row(int index)
    {
        var label = _labels[index] = new Label { Role = Style.RowTitle, Text = "Torque" };
        return new("row")
        {
            Place.At(index % 5 * 380, index / 5 * 54, 370, 50),
            new Button { Role = Style.Row },
            new SceneObject("icon") { Place.At(10, 9, 32, 32), new Image { Sprite = Icon.Engine } },
            new SceneObject("number") { Place.At(60, 0, 200, 50), label },
        };
    }
}
