using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;
using QVX.Race;

namespace QVX.Presentation.Models;

// The pieces of a blueprint. Metres and degrees; a field that is missing in the file keeps the value given here.

public sealed class WheelsPlan
{
    /// <summary>Width in millimetres, profile in per cent of it, rim in inches.</summary>
    public int[] Front { get; init; } = [205, 50, 16];
    public int[] Rear { get; init; } = [205, 50, 16];

    /// <summary>How far the wheel's face stands behind the wing.</summary>
    public float InsetF { get; init; } = .012f;
    public float InsetR { get; init; } = .010f;

    public Tyre FrontTyre => new(Front[0], Front[1], Front[2]);
    public Tyre RearTyre => new(Rear[0], Rear[1], Rear[2]);
}

/// <summary>A tyre by the numbers on its wall.</summary>
public readonly record struct Tyre(int WidthMillimetres, int Profile, int RimInches)
{
    public float Width => WidthMillimetres / 1000f;
    public float RimRadius => RimInches * CarCalculator.MetresInInch / 2;
    public float Radius => CarCalculator.WheelDiam(WidthMillimetres, Profile, RimInches) / 2;
}

public sealed class RimPlan
{
    public string Style { get; init; } = "five";
    public int N { get; init; } = 5;
    public float Width { get; init; } = .07f;

    /// <summary>How far the arms sink towards the hub; front and rear wheels may differ.</summary>
    public float Concave { get; init; } = .03f;
    public float? ConcaveF { get; init; }
    public float? ConcaveR { get; init; }
    public float Lip { get; init; } = .012f;
    public float Split { get; init; } = .8f;
    public float Twist { get; init; } = .35f;
    public bool Dark { get; init; }
}

public sealed class ColourPlan
{
    public string Paint { get; init; } = "#808080";
    public string Second { get; init; } = "#0c0c0d";
    public string Stripe { get; init; } = "#f0f0f0";
    public string Caliper { get; init; } = "#303030";
    public string Rim { get; init; } = "#a0a0a0";

    /// <summary>Share of metallic paint.</summary>
    public float Metal { get; init; }
}

public sealed class CornerPlan
{
    /// <summary>How far the ends draw back towards the corners, by the square and the fourth power of the half width.</summary>
    public float NoseA { get; init; }
    public float NoseB { get; init; }
    public float TailA { get; init; }
    public float TailB { get; init; }

    /// <summary>Rounding of the corners.</summary>
    public float NoseK { get; init; } = .2f;
    public float TailK { get; init; } = .2f;
}

public sealed class GreenhousePlan
{
    /// <summary>How much the sides lean inwards a metre of height, and how much more with its square.</summary>
    public float TumbleF { get; init; } = .4f;
    public float TumbleR { get; init; } = .4f;
    public float Bow { get; init; }

    public float RoofK { get; init; } = .1f;
    public float PillarK { get; init; } = .08f;

    /// <summary>Curve of the roof across the car, and of both screens in plan.</summary>
    public float Crown { get; init; } = .04f;
    public float WrapF { get; init; } = .2f;
    public float WrapR { get; init; } = .1f;
}

public sealed class SectionPlan
{
    public float Z { get; init; }

    /// <summary>[share of the flank's height, distance from the widest line].</summary>
    public Vector2[] Pts { get; init; } = [];
}

public sealed class CreasePlan
{
    public Vector2[] Line { get; init; } = [];
    public float Up { get; init; } = .10f;
    public float Down { get; init; } = .15f;
    public float Amp { get; init; } = .012f;
    public float Soft { get; init; } = .08f;
    public float Fade { get; init; } = .25f;
}

public sealed class BumpPlan
{
    public View View { get; init; } = View.Side;
    public Vector2 C { get; init; }
    public Vector2 R { get; init; }
    public float Rot { get; init; }
    public float Amp { get; init; }
    public int P { get; init; } = 2;
}

public sealed class ArchPlan
{
    public float GapF { get; init; } = .035f;
    public float GapR { get; init; } = .035f;
    public float FlareF { get; init; }
    public float FlareR { get; init; }
    public float Width { get; init; } = .14f;
}

public sealed class GlassPlan
{
    /// <summary>Lower and upper end of the windscreen, upper and lower end of the rear window, along the roof's line.</summary>
    public Vector2 Front { get; init; }
    public Vector2 Rear { get; init; }
    public float PillarA { get; init; } = .045f;
    public float PillarC { get; init; } = .06f;
    public SideGlassPlan Side { get; init; } = new();
    public Finish Trim { get; init; } = Finish.Black;
}

public sealed class SideGlassPlan
{
    /// <summary>z of the rear edge, below and above.</summary>
    public Vector2 Rear { get; init; }

    /// <summary>[z, width, lean].</summary>
    public float[][] Pillars { get; init; } = [];
    public float Round { get; init; } = .04f;
    public float Top { get; init; } = .035f;
}

/// <summary>Something cut out of the skin: a lamp, an opening, a second colour or a panel.</summary>
public sealed class OutlinePlan
{
    public View? View { get; init; }

    [JsonConverter(typeof(PolygonConverter))]
    public Polygon Poly { get; init; } = new([], null);

    public float Round { get; init; }
    public Finish? Mat { get; init; }
    public Finish? Cover { get; init; }
    public float? Depth { get; init; }
    public ElementPlan[] Elements { get; init; } = [];

    /// <summary>How far the piece stands out from the skin. In the front and rear view it then becomes a bumper.</summary>
    public float Out { get; init; }
    public int Slats { get; init; }
    public int Bars { get; init; }

    /// <summary>Where the slats end before a lamp, measured from the centre line.</summary>
    public float? SlatTo { get; init; }
    public float SlatW { get; init; } = .012f;
    public float SlatD { get; init; } = .015f;
    public Finish SlatMat { get; init; } = Finish.Black;
    public Finish? Frame { get; init; }
    public float FrameW { get; init; } = .014f;
    public float FrameH { get; init; } = .005f;

    /// <summary>Points in the view's coordinates, or the name of a region that follows the glass.</summary>
    public sealed record Polygon(Vector2[] Points, string? Region);

    private sealed class PolygonConverter : JsonConverter<Polygon>
    {
        public override Polygon Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            reader.TokenType == JsonTokenType.String
                ? new([], reader.GetString())
                : new(JsonSerializer.Deserialize<Vector2[]>(ref reader, options)!, null);

        public override void Write(Utf8JsonWriter writer, Polygon value, JsonSerializerOptions options) =>
            throw new NotSupportedException();
    }
}

/// <summary>A light inside a lamp, in the lamp's view.</summary>
public sealed class ElementPlan
{
    public string T { get; init; } = "lens";
    public Vector2 C { get; init; }
    public float R { get; init; } = .04f;
    public float? D { get; init; }
    public Vector2[] Pts { get; init; } = [];
    public float W { get; init; } = .012f;
    public Finish? Mat { get; init; }
}

public sealed class ScoopPlan
{
    /// <summary>Centre [x, z].</summary>
    public Vector2 C { get; init; }
    public float W { get; init; } = .24f;
    public float L { get; init; } = .5f;
    public float H { get; init; } = .05f;
    public float Taper { get; init; } = .25f;
    public Finish Mat { get; init; } = Finish.Paint;
}

public sealed class FinPlan
{
    public Vector2[] Poly { get; init; } = [];
    public float X { get; init; }
    public float T { get; init; } = .012f;
    public Finish Mat { get; init; } = Finish.Paint;
}

public sealed class MirrorPlan
{
    public float Z { get; init; }
    public float Y { get; init; }
    public float W { get; init; } = .11f;
    public float H { get; init; } = .068f;
    public float D { get; init; } = .085f;
    public float Out { get; init; } = .10f;
    public Finish Mat { get; init; } = Finish.Paint;
}

public sealed class ExhaustPlan
{
    public float X { get; init; }
    public float Y { get; init; }
    public float R { get; init; } = .042f;
    public float Wide { get; init; } = 1;
}

public sealed class PlatePlan
{
    public string At { get; init; } = "rear";
    public float Y { get; init; }

    /// <summary>Distance from the skin, for a bumper that lies in between.</summary>
    public float Out { get; init; }
}

public sealed class SpoilerPlan
{
    /// <summary>"edge": a wedge that grows out of the skin; "wing": a profile on stands.</summary>
    public string Type { get; init; } = "edge";
    public float Z { get; init; }
    public float Half { get; init; } = .55f;
    public float Len { get; init; } = .14f;
    public float Rise { get; init; } = .02f;
    public float? Th { get; init; }
    public float? Bow { get; init; }
    public float Under { get; init; } = .07f;
    public float Y { get; init; }
    public float Chord { get; init; } = .24f;
    public float Angle { get; init; } = 8;
    public float Plate { get; init; } = .10f;
    public float Stand { get; init; } = .45f;
    public Finish Mat { get; init; } = Finish.Paint;
    public Finish StandMat { get; init; } = Finish.Black;
}

public sealed class SplitterPlan
{
    public float Y { get; init; }
    public float Out { get; init; } = .04f;
    public float Th { get; init; } = .014f;
    public Finish Mat { get; init; } = Finish.Black;
}

public sealed class SkirtPlan
{
    public float Out { get; init; } = .02f;
    public float H { get; init; } = .06f;
    public float Drop { get; init; } = .01f;
    public Finish Mat { get; init; } = Finish.Black;
}

public sealed class DiffuserPlan
{
    public int Fins { get; init; } = 4;
    public float Half { get; init; } = .45f;
    public float Y { get; init; }
    public float H { get; init; } = .14f;
    public float Len { get; init; } = .28f;
    public float Out { get; init; } = .02f;
    public Finish Mat { get; init; } = Finish.Matte;
}

public sealed class InteriorPlan
{
    public float Seat { get; init; }
    public float Rear { get; init; }
    public float Dash { get; init; }
    public float Y { get; init; } = .2f;
}
