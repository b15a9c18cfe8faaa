using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>
/// On a car: tells the floor where it stands, for its shadow and the light of its lamps, and lets the lamps that only
/// paint mirrors travel with it. The floor knows two cars at a time.
/// </summary>
public sealed class CarPresence : Component
{
    private static readonly StreakyLightAsset
        TailStreak = new() { Width = .34f, HeightUp = 1.9f, HeightDown = .35f, Color = new(.8f, .012f, .018f), Dynamic = true, AttenuateByDirection = true },
        HeadStreak = new() { Width = .4f, HeightUp = 2.5f, HeightDown = .4f, Color = new(.6f, .6f, .6f), Dynamic = true, AttenuateByDirection = true };

    private static readonly PropertyId PaintMap = "_PaintMap";

    private MeshRenderer? _skin;
    private readonly List<SceneObject> _headStreaks = [], _tailStreaks = [];

    /// <summary>The body without its mirrors, in the car's own space.</summary>
    [Authored] public Box Body { get; set; }

    /// <summary>1 is night driving; braking is more.</summary>
    [Authored] public float HeadLamps { get; set => Switch(_headStreaks, field = value); } = 1;
    [Authored] public float TailLamps { get; set => Switch(_tailStreaks, field = value); } = 1;

    /// <summary>By which share a lifted nose throws the light on the road further.</summary>
    public float HeadReach { get; set; }

    protected override void OnWake()
    {
        // Both ends leave streaks in wet ground, for an eye that they shine at.
        foreach (var side in (float[])[-.72f, .72f])
        {
            Streak(new(side * Body.Extents.X, .75f, Body.Min.Z), turn: 180, TailStreak);
            Streak(new(side * Body.Extents.X, .62f, Body.Max.Z), turn: 0, HeadStreak);
        }
    }

    protected override void OnEnable() => GameLoop.Current.Part<Cars>().List.Add(this);
    protected override void OnDisable() => GameLoop.Current.Part<Cars>().List.Remove(this);

    /// <summary>The paint in linear light, for floors that mirror only a rough likeness.</summary>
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
        private const int Most = 2;
        private static readonly PropertyId PlacesId = "_RoadCars", LampsId = "_RoadLamps", PaintsId = "_RoadPaints", TailsId = "_Tails";

        private readonly Vector4[] _places = new Vector4[Most], _lamps = new Vector4[Most], _paints = new Vector4[Most];

        public Cars() => GameLoop.Current.Register(FrameStage.BeforeRender, -100, Publish);

        public List<CarPresence> List { get; } = [];

        private void Publish()
        {
            var tails = Vector2.Zero;
            for (var i = 0; i < Most; i++)
            {
                if (i >= List.Count)
                {
                    _places[i] = _lamps[i] = default;
                    continue;
                }
                var body = List[i].Body.Transform(List[i].Transform.LocalToWorld);
                // Along the strip cars look at +x, in the garage at +z; the longer side tells.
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
