using System.Text.Json.Serialization;

namespace QVX.Presentation.Models;

/// <summary>
/// The material of a surface. Its number is stored in the vertices, so that all trim of a car is one draw call; the shaders hold the
/// table of materials in the same order.
/// </summary>
[JsonConverter(typeof(JsonStringEnumConverter<Finish>))]
public enum Finish
{
    Paint,

    /// <summary>A line between two panels. Drawn at least a pixel wide, and the fainter the narrower it really is.</summary>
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

    /// <summary>Motion blur of the spokes of a rim that turns fast; invisible otherwise.</summary>
    Whirl,
}

/// <summary>A flat projection of the skin, in which outlines are drawn.</summary>
[JsonConverter(typeof(JsonStringEnumConverter<View>))]
public enum View
{
    /// <summary>z, y: flank and shoulder.</summary>
    Side,

    /// <summary>x, z: hood and deck.</summary>
    Top,

    /// <summary>x, z: everything that faces up, the cabin too.</summary>
    Plan,

    /// <summary>Distance around the body from the nose, or from the tail, and y.</summary>
    Front,
    Rear,

    /// <summary>Distance around the body from the nose, and y, for the whole length of the body.</summary>
    Band,

    /// <summary>x, y of the nose, and of the tail.</summary>
    Face,
    Back,

    /// <summary>x, and the length along the roof's line.</summary>
    Cabin,

    /// <summary>z, y: straight through the lower body, as a wheel arch is cut.</summary>
    Through,
}
