/*
 * Steps a scene of 300 turning triangles and a canvas of 300 controls by a sixtieth of a second
 * per invocation, with or without drawing. Build puts the scene together and runs the first frames
 * untimed. After that, Turning and Counting cause the changes in each frame, while the 280 buttons
 * get no updates from here.
 */
using System.Numerics;
using BenchmarkDotNet.Attributes;
using Vantra;
using Vantra.Ui;

namespace Bench;

/// <summary>
/// One frame with 300 rotating objects and 300 controls, 20 of which change. The window is tiny, so that CPU time dominates. Target:
/// under 4 ms, nothing allocated.
/// </summary>
[MemoryDiagnoser]
public class EngineBench
{
    private GameHost _host = null!;

    [Params(true, false)] public bool Draws;

    /// <summary>
    /// Scaled by the frame's duration: a step of 1/60 s turns by 1.5.
    /// </summary>
    private sealed class Turning : Component
    {
        protected override void Update() => Transform.TurnLocal(Vector3.UnitY, 90 * GameTime.Delta);
    }

    private sealed class Counting : Component
    {
        /// <summary>
        /// Reused in every frame, so that formatting the time creates no string. "12.345" takes 6
        /// of the 16 characters.
        /// </summary>
        private readonly char[] _text = new char[16];

        protected override void Update()
        {
            GameTime.Now.TryFormat(_text, out var length, "0.000");
            // Needs a Label on the same object, which Canvas adds next to this component.
            Get<Label>()!.SetText(_text.AsSpan(0, length));
        }
    }

    [GlobalSetup]
    public void Build()
    {
        _host = new("bench", 64, 36, offscreen: true);
        Scenes.Active.Add(new SceneObject("camera") { new Camera() }, Objects(), Canvas());
        // Work that happens only in the first frames would distort the time and the allocations
        // measured.
        for (var i = 0; i < 100; i++) Frame();
    }

    [GlobalCleanup]
    public void End() => _host.Dispose();

    [Benchmark]
    public void Frame() => _host.Step(1 / 60.0, Draws);

    private static SceneObject Objects()
    {
        var (mesh, material) = (Triangle(), new Material("Plain"));
        var all = new SceneObject("objects");
        for (var i = 0; i < 300; i++)
        {
            // Fills 20 columns and 15 rows: object 0 lies at (-10, -7), object 299 at (9, 7).
            var place = new Vector3(i % 20 - 10, i / 20 - 7, 20);
            all.Add(new SceneObject("object") { new MeshRenderer { Mesh = mesh, Material = material }, new Turning() });
            // Only this loop adds children, so index i is the object just added.
            all.Transform.Children[i].LocalPosition = place;
        }
        return all;
    }

    private static Mesh Triangle()
    {
        var mesh = new Mesh("triangle") { Positions = [new(0, 0, 0), new(0, .5f, 0), new(.5f, 0, 0)] };
        mesh.SetIndices([0, 1, 2]);
        mesh.FitBounds();
        return mesh;
    }

    private static SceneObject Canvas()
    {
        var menu = new SceneObject("menu") { new ScreenLayer() };
        for (var i = 0; i < 280; i++)
            menu.Add(new SceneObject("button") { Place.At(i % 20 * 90, i / 20 * 70, 80, 60), new Button { Text = $"{i}" } });
        // The changing numbers get a layer of their own, marked live, apart from the buttons.
        var instruments = new SceneObject("instruments") { new ScreenLayer { IsLive = true } };
        for (var i = 0; i < 20; i++)
            instruments.Add(new SceneObject("number") { Place.At(i * 90, 1000, 80, 60), new Label { Role = Style.Figure }, new Counting() });
        return new("canvas") { new Canvas(), menu, instruments };
    }
}
