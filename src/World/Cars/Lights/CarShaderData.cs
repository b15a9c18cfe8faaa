using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>
/// Tells the shaders where a car is: the floor draws its shadow and the light of its lamps, and lamps that are visible only in the
/// reflections on cars follow behind it. The shaders know two cars at a time.
/// </summary>
public sealed class CarShaderData : Component
{
    private static readonly StreakyLightAsset
        TailStreak = new() { Width = .34f, HeightUp = 1.9f, HeightDown = .35f, Color = new(.8f, .012f, .018f), Dynamic = true, AttenuateByDirection = true },
        HeadStreak = new() { Width = .4f, HeightUp = 2.5f, HeightDown = .4f, Color = new(.6f, .6f, .6f), Dynamic = true, AttenuateByDirection = true };

    private static readonly PropertyId PaintMap = "_PaintMap";

    private MeshRenderer? _skin;
    private readonly List<SceneObject> _headStreaks = [], _tailStreaks = [];

    /// <summary>Bounds of the body without its mirrors, in the car's local space.</summary>
    [Authored] public Box Body { get; set; }

    /// <summary>Brightness of the headlamps; 1 is that of night driving.</summary>
    [Authored] public float HeadLamps { get; set => Switch(_headStreaks, field = value); } = 1;
    /// <summary>Brightness of the tail lamps; above 1 while braking.</summary>
    [Authored] public float TailLamps { get; set => Switch(_tailStreaks, field = value); } = 1;

    /// <summary>Share by which the light on the road reaches further while the nose is raised.</summary>
    public float HeadReach { get; set; }

    protected override void OnWake()
    {
        // Lamps at both ends leave streaks on wet ground, for cameras that they shine at.
        foreach (var side in (float[])[-.72f, .72f])
        {
            Streak(new(side * Body.Extents.X, .75f, Body.Min.Z), turn: 180, TailStreak);
            Streak(new(side * Body.Extents.X, .62f, Body.Max.Z), turn: 0, HeadStreak);
        }
    }

    protected override void OnEnable() => GameLoop.Current.Part<Cars>().List.Add(this);
    protected override void OnDisable() => GameLoop.Current.Part<Cars>().List.Remove(this);

    /// <summary>The colour of the paint in linear light, for floors that reflect only a rough likeness of the car.</summary>
    private Vector4 Paint
    {
        get
        {
            if (!_skin.Exists()) _skin = Object.GetAllBelow<MeshRenderer>().FirstOrDefault(renderer => renderer.Material?.Has(PaintMap) == true);
            var color = _skin?.Material?.Color ?? default;
            return new(color.R * color.R, color.G * color.G, color.B * color.B, 1);
        }
    }

    private void Streak(Vector3 place, float turn, StreakyLightAsset asset)
    {
        var lamp = new SceneObject("streak") { new StreakyLightImpostor { Asset = asset } };
        lamp.Transform.SetPose(place, Rotation.Euler(0, turn, 0));
        var (all, strength) = ReferenceEquals(asset, TailStreak) ? (_tailStreaks, TailLamps) : (_headStreaks, HeadLamps);
        all.Add(lamp);
        lamp.SetActive(strength > 0);
        Object.Add(lamp);
    }

    private static void Switch(List<SceneObject> streaks, float strength) => streaks.SetActive(strength > 0);

    private sealed class Cars
    {
        private const int MaxCars = 2;
        private static readonly PropertyId PlacesId = "_RoadCars", LampsId = "_RoadLamps", PaintsId = "_RoadPaints", TailsId = "_Tails";

        private readonly Vector4[] _places = new Vector4[MaxCars], _lamps = new Vector4[MaxCars], _paints = new Vector4[MaxCars];

        public Cars() => GameLoop.Current.Register(FrameStage.BeforeRender, -100, Publish);

        public List<CarShaderData> List { get; } = [];

        private void Publish()
        {
            var tails = Vector2.Zero;
            for (var i = 0; i < MaxCars; i++)
            {
                if (i >= List.Count)
                {
                    _places[i] = _lamps[i] = default;
                    continue;
                }
                var body = List[i].Body.Transform(List[i].Transform.LocalToWorld);
                // Cars face +x on the strip and +z in the garage; the longer side tells which.
                _places[i] = body.Extents.X > body.Extents.Z
                    ? new(body.Max.X, body.Min.X, body.Center.Z, body.Extents.Z)
                    : new(body.Max.Z, body.Min.Z, body.Center.X, body.Extents.X);
                _lamps[i] = new(List[i].HeadLamps, List[i].TailLamps, List[i].HeadReach, 0);
                if (Quality.Level == QualityLevel.Low) _paints[i] = List[i].Paint;
                if (body.Center.Z > -1) tails.X = body.Min.X;
                if (body.Center.Z < 1) tails.Y = body.Min.X;
            }
            Graphics.Globals.Set(PlacesId, _places);
            Graphics.Globals.Set(LampsId, _lamps);
            Graphics.Globals.Set(PaintsId, _paints);
            Graphics.Globals.Set(TailsId, tails);
        }
    }
}
