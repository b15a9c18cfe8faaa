/*
 * Hands up to four directional lights to the shaders, each as a global direction and a global
 * colour. Enabling a component registers it as the active one and publishes all its lights. After
 * that, Update publishes lights 1 to 3 again while they are marked dynamic, whereas a change of
 * the sun needs another call of Init.
 */
using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>
/// Publishes the lights of a location to all shaders: masts, left rail and right rail of a strip, and its sun. The last enabled instance
/// counts.
/// </summary>
public sealed class LocationRenderSettings : Component
{
    /// <summary>
    /// Index 0 is not written by this class: GraphicsController sets the globals of that number, so
    /// the lights here start at 1.
    /// </summary>
    private static readonly PropertyId[] GlobalLightDirectionId = [.. Enumerable.Range(0, 4).Select(i => new PropertyId($"global_LightDirection{i}"))];
    private static readonly PropertyId[] GlobalLightColorId = [.. Enumerable.Range(0, 4).Select(i => new PropertyId($"global_LightColor{i}"))];
    private static readonly PropertyId SunDirectionId = "global_SunDirection", SunColorId = "global_SunColor";

    private sealed class Active
    {
        public LocationRenderSettings? Instance { get; set; }
    }

    public static LocationRenderSettings? Instance => GameLoop.Current.Part<Active>().Instance;

    [Authored(Optional = true)] public DirectionalLight? LightSource1 { get; set; }
    [Authored(Optional = true)] public DirectionalLight? LightSource2 { get; set; }
    [Authored(Optional = true)] public DirectionalLight? LightSource3 { get; set; }
    [Authored(Optional = true)] public DirectionalLight? SunPathLightSource { get; set; }

    /// <summary>Whether lights 1 to 3 change while the scene runs.</summary>
    [Authored] public bool DynamicLightSources { get; set; }

    public void Init()
    {
        InitLighting();
        InitSunPath();
    }

    protected override void OnEnable()
    {
        GameLoop.Current.Part<Active>().Instance = this;
        Init();
    }

    protected override void OnDisable()
    {
        // An instance that a newer one has replaced must not clear the newer one's registration.
        if (Instance == this) GameLoop.Current.Part<Active>().Instance = null;
    }

    protected override void Update()
    {
        if (DynamicLightSources && Instance == this) InitLighting();
    }

    private void InitLighting()
    {
        SetupLightSource(LightSource1, 1);
        SetupLightSource(LightSource2, 2);
        SetupLightSource(LightSource3, 3);
    }

    private void InitSunPath() => Publish(SunPathLightSource, SunDirectionId, SunColorId);

    private static void SetupLightSource(DirectionalLight? light, int index) =>
        Publish(light, GlobalLightDirectionId[index], GlobalLightColorId[index]);

    private static void Publish(DirectionalLight? light, PropertyId direction, PropertyId color)
    {
        // Forward is the way the light travels, so its negative points towards the light: one that
        // shines straight down, (0, -1, 0), is published as (0, 1, 0, 0). A missing light is
        // published as zero and black, which replaces whatever an earlier instance left in these
        // globals.
        Graphics.Globals.Set(direction, light.Exists() ? new Vector4(-light.Transform.Forward, 0) : Vector4.Zero);
        Graphics.Globals.Set(color, light.Exists() ? light.Color * light.Intensity : Color.Black);
    }
}
