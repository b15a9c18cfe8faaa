/*
 * Loads one template material per finish for each of two shader families, and builds a paint by
 * cloning the matching template and setting its body and flake colours. Callers choose the family
 * with a flag, which they can get by testing an existing material with IsCarPaintPBR.
 */
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.Customizer;

/// <summary>Creates car paint from a finish and a colour, and distinguishes paint from other materials by its shader.</summary>
public sealed class CarPaintMaterialLibrary
{
    public const string CarPaintShaderName = "carpaint";
    public const string CarPaintLegacyShaderName = "Q2Z/Cars/CarPaint";
    public const string CarPaintPBRShaderName = "Cars/CarPaint_PBR";
    public const string CarPaintMaterialsPath = "CarMaterials/";
    public const string CarPaintPBRMaterialsPath = "CarPaintSwatches/";

    public static readonly PropertyId ColorProperty = "_Color";
    public static readonly PropertyId FlakeColorProperty = "_MetalFlakesTint";

    /// <summary>
    /// The numeric value of a PaintFinishType is the index into this list and both template arrays,
    /// so the order here must match the enum.
    /// </summary>
    private static readonly string[] FinishNames = ["carbon_gloss", "gloss", "matte", "metallic", "pearl", "normal", "pixel"];

    private readonly Material?[] _legacy, _pbr;

    public CarPaintMaterialLibrary(string folder)
    {
        _legacy = Array.ConvertAll(FinishNames, name => FromResources(folder, "Carpaint_" + name));
        // With the folder "CarMaterials/", pixel becomes
        // "CarMaterials/CarPaintSwatches/CarPaint_PBR_Pixel"; the other names keep their lower
        // case.
        _pbr = Array.ConvertAll(FinishNames, name =>
            FromResources(folder, CarPaintPBRMaterialsPath + "CarPaint_PBR_" + (name == "pixel" ? "Pixel" : name)));
    }

    /// <summary>The library of the running game.</summary>
    public static CarPaintMaterialLibrary Library => GameLoop.Current.Part<Shared>().Library;

    public static Material? FromResources(string folder, string name) => Assets.Load<Material>(folder + name);

    /// <summary>
    /// The cast to uint turns negative values into huge ones, so one comparison rejects both ends.
    /// The result is also null where the template itself is null.
    /// </summary>
    public Material? GetMaterial(PaintFinishType? finish, bool pbr) =>
        finish is { } value && (uint)value < FinishNames.Length ? (pbr ? _pbr : _legacy)[(int)value] : null;

    /// <summary>Returns a paint, or null if the finish is unknown. Colours are not clamped: flakes may be brighter than white.</summary>
    public Material? CreateMaterial(PaintFinishType? finish, Color color, bool pbr)
    {
        if (GetMaterial(finish, pbr) is not { } template) return null;
        // For a channel of .9, carbon gets a body of .3 and flakes of 1.2, while matte keeps .9
        // under the same flakes.
        var (paint, flakes) = finish switch
        {
            PaintFinishType.CARBON_GLOSS => (color * (1 / 3f), color + color * (1 / 3f)),
            PaintFinishType.MATTE or PaintFinishType.NORMAL => (color, color + color * (1 / 3f)),
            PaintFinishType.METALLIC => (color * (1 / 7f), color * .5f),
            PaintFinishType.PEARL => (color, Shift(color, -.25f)),
            _ => (color, color),
        };
        // The template is shared by later calls, so only a clone may be coloured.
        var material = template.Clone();
        material.Values.Set(ColorProperty, paint);
        material.Values.Set(FlakeColorProperty, flakes);
        return material;
    }

    /// <summary>Turns the hue by a share of the colour wheel.</summary>
    public static Color Shift(Color color, float amount)
    {
        var (hue, saturation, value) = color.ToHsv();
        // One correction in either direction is enough for amounts between -1 and 1: a hue of .1
        // shifted by -.25 gives -.15, which wraps to .85.
        hue += amount;
        if (hue >= 1) hue -= 1;
        if (hue < 0) hue += 1;
        return Color.FromHsv(hue, saturation, value, color.A);
    }

    public static bool IsCarPaint(Material material) => IsCarPaint(material.Shader);
    /// <summary>
    /// Ignoring case, this partial match accepts both the legacy and the PBR name, whereas the
    /// tests below need the exact name. A missing shader gives false.
    /// </summary>
    public static bool IsCarPaint(Shader? shader) => shader?.Name.Contains(CarPaintShaderName, StringComparison.OrdinalIgnoreCase) == true;
    public static bool IsCarPaintLegacy(Material material) => IsCarPaintLegacy(material.Shader);
    public static bool IsCarPaintLegacy(Shader? shader) => shader?.Name == CarPaintLegacyShaderName;
    public static bool IsCarPaintPBR(Material material) => IsCarPaintPBR(material.Shader);
    public static bool IsCarPaintPBR(Shader? shader) => shader?.Name == CarPaintPBRShaderName;

    private sealed class Shared
    {
        public CarPaintMaterialLibrary Library { get; } = new(CarPaintMaterialsPath);
    }
}
