using Vantra;

namespace QVX.Render;

/// <summary>Rain that a race scene can have; made from the template of its location.</summary>
public interface ISceneRain
{
    /// <param name="screenQuad">For water that runs down the lens; may be null.</param>
    void Init(Transform? container, PostProcessor pp, MeshRenderer? screenQuad);
}

/// <summary>Adds what only races have: cull distances, and rain on wet asphalt.</summary>
public sealed class RaceGraphicsController : GraphicsController
{
    private SceneObject? _rain;

    public readonly record struct LayerCullDistance(string LayerName, int CullDistance);

    /// <summary>Covers the picture while it rains.</summary>
    [Authored(Optional = true)] public MeshRenderer? RainQuad { get; set; }
    [Authored(Optional = true)] public LayerCullDistance[]? LayerCullDistances { get; set; }

    /// <summary>Replaces <see cref="LayerCullDistances"/> at low quality.</summary>
    [Authored(Optional = true)] public LayerCullDistance[]? LayerCullDistancesLow { get; set; }

    public override void Init(Transform? carContainer, bool? isWetAsphalt, IPostProcessorCar? carRace)
    {
        base.Init(carContainer, isWetAsphalt, carRace);
        ApplyCullDistances(LayerCullDistances);
        if (Quality.Level == QualityLevel.Low) ApplyCullDistances(LayerCullDistancesLow);

        if (_rain.Exists()) _rain.DestroyNow();
        _rain = null;
        if (isWetAsphalt == true) StartRain(carContainer);
        if (RainQuad is not null) RainQuad.Object.SetActive(_rain is not null);
    }

    /// <summary>Does nothing, because the race initialises this controller once its cars are placed.</summary>
    protected override void InitOnEnable() { }

    private void StartRain(Transform? carContainer)
    {
        var address = $"{SceneExtensions.CurrentRaceSceneName}/Rain_Scene";
        if (Catalogue.Find(address) is not { IsTemplate: true } template) return;
        _rain = (SceneObject)template.Make();
        _rain.SetActive(true);
        Object.Add(_rain);
        _rain.GetBelow<ISceneRain>()?.Init(carContainer, PostProcessor, RainQuad);
    }

    private void ApplyCullDistances(LayerCullDistance[]? table)
    {
        if (table is null) return;
        var distances = new float[32];
        foreach (var (name, distance) in table)
        {
            var layer = Layers.Find(name);
            if (layer < 0) Log.Error($"Can't find layer name: {name}");
            else distances[layer] = distance;
        }
        MainCamera.LayerCullDistances = distances;
    }
}
