using Vantra;
using Vantra.Ui;

namespace QVX.Race.TrafficLight;

/// <summary>One lamp of a start light. It changes its look only when it is switched.</summary>
public abstract class Lamps : Component
{
    [Authored] public TrafficLightLamp Type { get; init; }

    /// <summary>The initial value comes from the template.</summary>
    [Authored] public bool IsOn { get; set; }

    public void Switch(bool on)
    {
        if (on == IsOn) return;
        IsOn = on;
        Switch();
    }

    protected override void OnWake() => Switch();

    /// <summary>Shows the present state.</summary>
    protected abstract void Switch();
}

/// <summary>A lamp in the world: glowing meshes with a material of their own.</summary>
public sealed class LampsScene : Lamps
{
    private static readonly PropertyId Emission = "_Emission";

    private Material? _material;

    [Authored] public MeshRenderer[] MeshRenderers { get; init; } = [];
    [Authored] public float OnEmission { get; init; } = 2;
    [Authored] public float OffEmission { get; init; } = .1f;

    protected override void OnWake()
    {
        if (MeshRenderers.FirstOrDefault()?.Material is { } shared)
        {
            _material = shared.Clone();
            foreach (var renderer in MeshRenderers) renderer.Material = _material;
        }
        base.OnWake();
    }

    protected override void Switch() => _material?.Values.Set(Emission, IsOn ? OnEmission : OffEmission);
}

/// <summary>A lamp in the display: shows some objects while it is on and others while it is off.</summary>
public sealed class LampsUi : Lamps
{
    [Authored] public SceneObject[] On { get; init; } = [];
    [Authored] public SceneObject[] Off { get; init; } = [];

    protected override void Switch()
    {
        On.SetActive(IsOn);
        Off.SetActive(!IsOn);
    }
}
