using System.Numerics;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace QVX.Presentation.Models;

/// <summary>
/// A car as its designer drew it: metres, x right, y up, z forward, origin on the road between the axles.
/// Lines are lists of points [z, y] unless said otherwise; colours are sRGB.
/// </summary>
public sealed class Blueprint
{
    private static readonly JsonSerializerOptions Options = new(JsonSerializerDefaults.Web)
    {
        Converters = { new PointConverter() },
    };

    private JsonObject _source = [];

    public string Id { get; init; } = "";
    public string Name { get; init; } = "";
    public string Class { get; init; } = "";
    public float Wheelbase { get; init; }
    public WheelsPlan Wheels { get; init; } = new();
    public RimPlan Rim { get; init; } = new();
    public ColourPlan Colours { get; init; } = new();

    public Vector2[] Hood { get; init; } = [];
    public Vector2[] Shoulder { get; init; } = [];
    public Vector2[] Roof { get; init; } = [];
    public Vector2[] Sill { get; init; } = [];

    /// <summary>Half widths [z, x]: the body at its widest, the cabin at the belt.</summary>
    public Vector2[] Plan { get; init; } = [];
    public Vector2[] Cabin { get; init; } = [];

    /// <summary>Outlines of both ends, [y, z].</summary>
    public Vector2[] Nose { get; init; } = [];
    public Vector2[] Tail { get; init; } = [];

    /// <summary>Rounding of the shoulder, and how softly the cabin meets the body, along z.</summary>
    public Vector2[] Edge { get; init; } = [];
    public Vector2[] Blend { get; init; } = [];

    public CornerPlan Corners { get; init; } = new();
    public GreenhousePlan Greenhouse { get; init; } = new();

    /// <summary>Between these shares of the half width the top rises from the hood's line to the shoulder's.</summary>
    public float Crest0 { get; init; } = .5f;
    public float Crest1 { get; init; } = 1;
    public float BottomK { get; init; } = .05f;

    public SectionPlan[] Sections { get; init; } = [];
    public Dictionary<string, CreasePlan> Creases { get; init; } = [];
    public Dictionary<string, BumpPlan> Bumps { get; init; } = [];
    public ArchPlan Arches { get; init; } = new();
    public GlassPlan Glass { get; init; } = new();
    public Dictionary<string, OutlinePlan> LampsFront { get; init; } = [];
    public Dictionary<string, OutlinePlan> LampsRear { get; init; } = [];
    public Dictionary<string, OutlinePlan> Openings { get; init; } = [];
    public Dictionary<string, OutlinePlan> Skins { get; init; } = [];
    public Dictionary<string, OutlinePlan> Panels { get; init; } = [];
    public Dictionary<string, ScoopPlan> Scoops { get; init; } = [];
    public Dictionary<string, FinPlan> Fins { get; init; } = [];
    public MirrorPlan? Mirrors { get; init; }
    public Dictionary<string, Vector2> Handles { get; init; } = [];
    public Finish HandleMat { get; init; } = Finish.Paint;
    public Dictionary<string, ExhaustPlan> Exhausts { get; init; } = [];
    public Dictionary<string, PlatePlan> Plates { get; init; } = [];
    public SpoilerPlan? Spoiler { get; init; }
    public SplitterPlan? Splitter { get; init; }
    public SkirtPlan? Skirt { get; init; }
    public DiffuserPlan? Diffuser { get; init; }
    public InteriorPlan Interior { get; init; } = new();

    /// <summary>Letters of the variants besides the stock one, by part.</summary>
    [JsonIgnore]
    public IReadOnlyDictionary<string, string[]> Kits { get; private set; } = new Dictionary<string, string[]>();

    [JsonIgnore] public float FrontAxle => Wheelbase / 2;
    [JsonIgnore] public float RearAxle => -Wheelbase / 2;

    /// <exception cref="JsonException">The text is not a blueprint.</exception>
    public static Blueprint Parse(string json) => From(JsonNode.Parse(json)!.AsObject());

    /// <summary>Returns the blueprint with one body kit applied. Only loose pieces, cut-outs, skins and rims differ in a kit.</summary>
    public Blueprint WithKit(string part, string letter)
    {
        var patched = _source.DeepClone().AsObject();
        Merge(patched, _source["kits"]![part]![letter]!.AsObject());
        return From(patched);
    }

    private static Blueprint From(JsonObject source)
    {
        var blueprint = source.Deserialize<Blueprint>(Options)!;
        blueprint._source = source;
        if (source["kits"] is JsonObject kits)
            blueprint.Kits = kits.ToDictionary(k => k.Key, k => k.Value!.AsObject().Select(v => v.Key).ToArray());
        return blueprint;
    }

    /// <summary>Applies a merge patch: objects merge key by key, null removes a key, anything else replaces it.</summary>
    private static void Merge(JsonObject target, JsonObject patch)
    {
        foreach (var (key, value) in patch)
        {
            if (value is null) target.Remove(key);
            else if (value is JsonObject inner)
            {
                if (target[key] is not JsonObject old) target[key] = old = [];
                Merge(old, inner);
            }
            else target[key] = value.DeepClone();
        }
    }

    /// <summary>A point is written as [a, b].</summary>
    private sealed class PointConverter : JsonConverter<Vector2>
    {
        public override Vector2 Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            reader.Read();
            var x = reader.GetSingle();
            reader.Read();
            var y = reader.GetSingle();
            reader.Read();
            if (reader.TokenType != JsonTokenType.EndArray) throw new JsonException("A point must have two numbers.");
            return new Vector2(x, y);
        }

        public override void Write(Utf8JsonWriter writer, Vector2 value, JsonSerializerOptions options) =>
            throw new NotSupportedException();
    }
}
