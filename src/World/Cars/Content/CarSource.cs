using System.Numerics;
using Newtonsoft.Json;
using Q2X.RaceServer.Common;
using QVX.Cloud.Shared.Data;
using QVX.Presentation.Models;
using QVX.Render;
using Vantra;

namespace QVX.Presentation;

/// <summary>
/// Holds what the templates of one car are made from: its blueprint, its physical description, and the materials that all of them share.
/// Parts are looked up by their material, so there must be one object of each. Everything is created on first use, because lists of cars
/// need only the description. All but the materials may be created on any thread.
/// </summary>
internal sealed class CarSource
{
    private readonly Lazy<Blueprint> _blueprint;
    private readonly Lazy<FullCarDesc> _physics;
    private readonly Lazy<CarModeler> _modeler;
    private readonly Lazy<CarMaterials> _materials;
    private readonly Lazy<CarModel> _stock;
    private readonly Lazy<WheelModel[]> _stockWheels;

    private readonly Detail _detail;

    private CarSource(string asset, string blueprint, string physics, Detail detail)
    {
        Asset = asset;
        _detail = detail;
        _blueprint = new(() => Blueprint.Parse(blueprint));
        _physics = new(() => JsonConvert.DeserializeObject<FullCarDesc>(physics)!);
        _modeler = new(() => new(Blueprint));
        _materials = new(() => new(Blueprint));
        _stock = new(() => Modeler.Build().PrepareForRendering(_detail));
        _stockWheels = new(() => [BuildWheel(front: true, left: true), BuildWheel(true, false), BuildWheel(false, true), BuildWheel(false, false)]);
    }

    public string Asset { get; }
    public Blueprint Blueprint => _blueprint.Value;
    public FullCarDesc Physics => _physics.Value;
    public CarModeler Modeler => _modeler.Value;
    public CarMaterials Materials => _materials.Value;

    /// <summary>The body in its stock look.</summary>
    public CarModel Stock => _stock.Value;

    /// <param name="kit">Null for the stock wheels.</param>
    public WheelModel Wheel(bool front, bool left, string? kit) =>
        kit is null ? _stockWheels.Value[(front ? 0 : 2) + (left ? 0 : 1)] : BuildWheel(front, left, kit);

    /// <summary>Builds one part of a body kit; <paramref name="name"/> is the kit's name in the blueprint.</summary>
    public PartModel Kit(string name, string letter, BodyPart part) => Modeler.BuildKit(name, letter)[part].PrepareForRendering(part, _detail);

    private WheelModel BuildWheel(bool front, bool left, string? kit = null) => Modeler.BuildWheel(front, left, kit).PrepareForRendering(_detail);

    /// <summary>Returns the source of a car, or null if no blueprint has that name.</summary>
    public static CarSource? Of(string asset)
    {
        var sources = GameLoop.Current.Part<Sources>();
        if (sources.ByAsset.TryGetValue(asset, out var known)) return known;
        if (!Assets.Exists("cars/" + asset)) return null;
        var source = new CarSource(asset, Assets.Load<string>("cars/" + asset)!, Assets.Load<string>("cars/physics/" + asset)!,
            sources.KeepsFullDetail ? Detail.Full : Quality.Level == QualityLevel.Low ? Detail.Coarse : Detail.Fine);
        return sources.ByAsset[asset] = source;
    }

    /// <summary>
    /// Makes all cars that are modelled from now on keep every vertex, for pictures that are rendered once and shipped with the game.
    /// </summary>
    public static void KeepFullDetail() => GameLoop.Current.Part<Sources>().KeepsFullDetail = true;

    /// <summary>Models a car in the background. Otherwise its first use does it, which stops the game for a quarter of a second.</summary>
    public static Task Prepare(string asset) =>
        Of(asset) is { } source ? Task.Run(() => (source.Physics, source.Stock, source._stockWheels.Value)) : Task.CompletedTask;

    /// <summary>
    /// Offset from the car's origin to the body's. The physics puts the front axles of all cars at the same place, so that none starts
    /// ahead; blueprints are centred between the axles.
    /// </summary>
    public Vector3 BodyOffset => new(0, 0, Physics.Wheels[0].Z - Blueprint.FrontAxle);

    /// <summary>Position of a wheel's inner face as the physics mounts it: above its place by the length of the spring.</summary>
    public Vector3 WheelMount(CarPart part, bool left) =>
        Physics.Wheels[(part == CarPart.FrontWheels ? 0 : 2) + (left ? 0 : 1)];

    private sealed class Sources
    {
        public Dictionary<string, CarSource> ByAsset { get; } = [];
        public bool KeepsFullDetail { get; set; }
    }
}
