using System.Text.Json.Serialization;

namespace QVX.Presentation.Models;

/// <summary>
/// What a surface is made of. Its number stands in the vertices, so that all trim of a car is one draw; the
/// shaders hold the table of looks in the same order.
/// </summary>
[JsonConverter(typeof(JsonStringEnumConverter<Finish>))]
public enum Finish
{
    Paint,

    /// <summary>A line between two panels: drawn at least a pixel wide, and as dark as its true width asks.</summary>
    Gap,
    Second,
    Stripe,
    Black,
    Matte,
    Chrome,
    Carbon,
    Vinyl,
    Grille,
    Lamp,
    Lens,
    White,
    Red,
    Amber,
    Plate,
    Lining,
    Seat,
    Tyre,
    Rim,
    RimDark,
    Disc,
    Caliper,
    Glass,
    ClearGlass,
    RedGlass,
    Underbody,

    /// <summary>What the arms of a rim blur into while it turns fast; not there otherwise.</summary>
    Whirl,
}

/// <summary>A flat way to look at the skin; outlines are drawn in it.</summary>
[JsonConverter(typeof(JsonStringEnumConverter<View>))]
public enum View
{
    /// <summary>z, y: flank and shoulder.</summary>
    Side,

    /// <summary>x, z: hood and deck.</summary>
    Top,

    /// <summary>x, z: everything that faces up, the cabin too.</summary>
    Plan,

    /// <summary>Way round the body from the nose, or the tail, and y.</summary>
    Front,
    Rear,

    /// <summary>Way round the body from the nose, and y, the whole way round.</summary>
    Band,

    /// <summary>x, y of the nose, and of the tail.</summary>
    Face,
    Back,

    /// <summary>x, and the way along the roof's line.</summary>
    Cabin,

    /// <summary>z, y: right through the lower body, as a wheel arch is cut.</summary>
    Through,
}
