using QVX.Render;
using Vantra;

namespace QVX.Race.TrafficLight;

/// <summary>A lamp of the start tree on the strip.</summary>
public sealed class LampsTree : Lamps
{
    private LightTree? _tree;

    [Authored] public StartLamp Lamp { get; init; }

    /// <summary>Lane of the lamp; null for both.</summary>
    [Authored(Optional = true)] public bool? IsLeft { get; init; }

    protected override void OnWake()
    {
        _tree = Scenes.Find<LightTree>();
        base.OnWake();
    }

    protected override void Switch()
    {
        if (IsLeft is { } left) _tree?.Set(Lamp, left, IsOn);
        else _tree?.Set(Lamp, IsOn);
    }
}
