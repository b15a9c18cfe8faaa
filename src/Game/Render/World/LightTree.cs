/*
 * Keeps one flag per lamp and lane and turns the whole table into box instances whenever a flag
 * changes. Create builds the post and gives the mesh renderer the component's own instance buffer,
 * so Refresh changes the picture by refilling that buffer. Waking paints the tree once with its
 * lamps dark.
 */
using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>The lamps of the start, from the top down.</summary>
public enum StartLamp
{
    FirstAmber,
    SecondAmber,
    ThirdAmber,
    Green,
    Red,
}

/// <summary>The post between the lanes at the start, with five pairs of lamps that face the drivers.</summary>
public sealed class LightTree : Component
{
    private const float X = 4.4f, Top = 2.55f, Step = .36f, Radius = .085f;

    private static readonly Color Amber = new(1, .42f, .03f), Green = new(.12f, 1, .10f), Red = new(1, .03f, .03f);

    /// <summary>
    /// Rows follow StartLamp from the top down; column 0 is the left lane, column 1 the right.
    /// </summary>
    private readonly bool[,] _lit = new bool[Enum.GetValues<StartLamp>().Length, 2];
    private readonly InstanceBuffer _lamps = new();

    public void Set(StartLamp lamp, bool isLit)
    {
        Set(lamp, left: true, isLit);
        Set(lamp, left: false, isLit);
    }

    /// <summary>One lane alone, as for a false start.</summary>
    public void Set(StartLamp lamp, bool left, bool isLit)
    {
        // A reference into the table, so that the assignment below changes the stored flag and not
        // a copy.
        ref var now = ref _lit[(int)lamp, left ? 0 : 1];
        if (now == isLit) return;
        now = isLit;
        Refresh();
    }

    public void AllOff()
    {
        Array.Clear(_lit);
        Refresh();
    }

    internal static SceneObject Create()
    {
        var tree = new LightTree();
        return new("light tree")
        {
            tree,
            Build.Boxes("post",
                Build.Box(new(X, .45f, 0), new(.10f, .45f, .10f), StripPlan.Steel), Build.Box(new(X + .06f, 1.85f, 0), new(.09f, 1f, .21f), StripPlan.Steel)),
            new SceneObject("lamps")
            {
                new MeshRenderer { Mesh = Shapes.Box, Material = new("World/Solid"), Instances = tree._lamps, LocalBounds = new(new(X, 2, 0), Vector3.One) },
            },
        };
    }

    protected override void OnWake() => Refresh();

    private void Refresh()
    {
        Span<Instance> lamps = stackalloc Instance[_lit.Length];
        for (var i = 0; i < lamps.Length; i++)
        {
            // Two instances to a row: i = 7 gives row 3 and lane 1, the right green lamp, at
            // height 2.55 - 3 * .36 = 1.47.
            var (row, lane) = (i / 2, i % 2);
            var color = (StartLamp)row switch { StartLamp.Green => Green, StartLamp.Red => Red, _ => Amber };
            var place = new Vector3(X - .04f, Top - row * Step, lane == 0 ? .10f : -.10f);
            // A dark lamp keeps 12% of its colour without glow, so it can still be told apart.
            lamps[i] = Build.Box(place, new(.015f, Radius, Radius), _lit[row, lane] ? color : color * .12f, glow: _lit[row, lane] ? 9 : 0);
        }
        _lamps.Set(lamps);
    }
}
