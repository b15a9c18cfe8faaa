using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>The lamps of the start signal, from top to bottom.</summary>
public enum StartLamp
{
    FirstAmber,
    SecondAmber,
    ThirdAmber,
    Green,
    Red,

    // Small lamps above the others: a car is near the starting line, or on it.
    PreStage,
    Stage,
}

/// <summary>The post between the lanes at the start, with pairs of lamps that face the drivers.</summary>
public sealed class LightTree : Component
{
    private const float X = 4.4f, Top = 2.55f, Step = .36f, Radius = .085f;

    /// <summary>Metres by which the post must sink until nothing of it is above the road.</summary>
    public const float MaxSinkDepth = Top + .4f;

    // Colours of lit lamps. A strong second channel would make them pale: ambers would turn yellow, and the green white.
    private static readonly Color Amber = new(4, .17f, .004f), White = new(1.2f, 1.03f, .72f), Green = new(.03f, 3.5f, .07f), Red = new(4, .03f, .03f);

    private readonly bool[,] _lit = new bool[Enum.GetValues<StartLamp>().Length, 2];
    private readonly InstanceBuffer _post = new(), _lamps = new();

    /// <summary>Metres by which the post has sunk into the road, to make way for a camera that follows the cars.</summary>
    public float SinkDepth
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Refresh();
        }
    }

    public void Set(StartLamp lamp, bool isLit)
    {
        Set(lamp, left: true, isLit);
        Set(lamp, left: false, isLit);
    }

    /// <summary>Switches the lamp of one lane, for example after a false start.</summary>
    public void Set(StartLamp lamp, bool left, bool isLit)
    {
        ref var now = ref _lit[(int)lamp, left ? 0 : 1];
        if (now == isLit) return;
        now = isLit;
        Refresh();
    }

    internal static SceneObject Create()
    {
        var tree = new LightTree();
        return new("light tree") { tree, Part(Shapes.Box, tree._post), Part(Shapes.Disc, tree._lamps) };

        static MeshRenderer Part(Mesh mesh, InstanceBuffer instances) =>
            new() { Mesh = mesh, Material = new("World/Solid"), Instances = instances, LocalBounds = new(new(X, 1.5f, 0), new(1, 1.5f, 1)) };
    }

    protected override void OnWake() => Refresh();

    private void Refresh()
    {
        _post.Set([
            Build.Box(new(X, .45f - SinkDepth, 0), new(.10f, .45f, .10f), StripPlan.Steel),
            Build.Box(new(X + .06f, 1.85f - SinkDepth, 0), new(.09f, 1f, .21f), StripPlan.Steel),
        ]);
        Span<Instance> lamps = stackalloc Instance[_lit.Length];
        for (var i = 0; i < _lit.Length; i++)
        {
            var (row, lane) = (i / 2, i % 2);
            var color = (StartLamp)row switch { StartLamp.Green => Green, StartLamp.Red => Red, StartLamp.PreStage or StartLamp.Stage => White, _ => Amber };
            var (y, radius) = (StartLamp)row switch { StartLamp.PreStage => (Top + .26f, .035f), StartLamp.Stage => (Top + .16f, .035f), _ => (Top - row * Step, Radius) };
            var place = new Vector3(X - .04f, y - SinkDepth, lane == 0 ? .10f : -.10f);
            lamps[i] = Build.Box(place, new(.015f, radius, radius), _lit[row, lane] ? color : color * .012f, glow: _lit[row, lane] ? 1 : 0);
        }
        _lamps.Set(lamps);
    }
}
