using Vantra;

namespace QVX.Presentation;

/// <summary>The seven paint finishes without a colour, once for each of the two paint shaders.</summary>
internal static class PaintSwatches
{
    private enum Pattern { None, Weave, Pixels }

    [Address("CarMaterials/CarPaintSwatches/CarPaint_PBR_carbon_gloss")] private static Material CarbonGloss => Carbon("Cars/CarPaint_PBR");
    [Address("CarMaterials/CarPaintSwatches/CarPaint_PBR_gloss")] private static Material Gloss => Solid("Cars/CarPaint_PBR");
    [Address("CarMaterials/CarPaintSwatches/CarPaint_PBR_matte")] private static Material Matte => Dull("Cars/CarPaint_PBR");
    [Address("CarMaterials/CarPaintSwatches/CarPaint_PBR_metallic")] private static Material Metallic => Metal("Cars/CarPaint_PBR");
    [Address("CarMaterials/CarPaintSwatches/CarPaint_PBR_normal")] private static Material Normal => Plain("Cars/CarPaint_PBR");
    [Address("CarMaterials/CarPaintSwatches/CarPaint_PBR_pearl")] private static Material Pearl => Nacre("Cars/CarPaint_PBR");
    [Address("CarMaterials/CarPaintSwatches/CarPaint_PBR_Pixel")] private static Material Pixel => Blocks("Cars/CarPaint_PBR");

    [Address("CarMaterials/Carpaint_carbon_gloss")] private static Material OldCarbonGloss => Carbon("Q2Z/Cars/CarPaint");
    [Address("CarMaterials/Carpaint_gloss")] private static Material OldGloss => Solid("Q2Z/Cars/CarPaint");
    [Address("CarMaterials/Carpaint_matte")] private static Material OldMatte => Dull("Q2Z/Cars/CarPaint");
    [Address("CarMaterials/Carpaint_metallic")] private static Material OldMetallic => Metal("Q2Z/Cars/CarPaint");
    [Address("CarMaterials/Carpaint_normal")] private static Material OldNormal => Plain("Q2Z/Cars/CarPaint");
    [Address("CarMaterials/Carpaint_pearl")] private static Material OldPearl => Nacre("Q2Z/Cars/CarPaint");
    [Address("CarMaterials/Carpaint_pixel")] private static Material OldPixel => Blocks("Q2Z/Cars/CarPaint");

    private static Material Solid(string shader) => Swatch(shader, metal: 0, roughness: .4f, flakes: 1, sparkle: 0);

    private static Material Plain(string shader) => Swatch(shader, metal: .35f, roughness: .42f, flakes: .55f, sparkle: .4f);

    // This finish uses a seventh of the selected colour as base and half of it for the flakes; strong flakes make up for that.
    private static Material Metal(string shader) => Swatch(shader, metal: .8f, roughness: .36f, flakes: 4.8f, sparkle: 1);

    private static Material Nacre(string shader) => Swatch(shader, metal: .45f, roughness: .34f, flakes: 1.1f, sparkle: .8f);

    private static Material Dull(string shader) => Swatch(shader, metal: .30f, roughness: .75f, flakes: .55f, sparkle: 0, coat: .05f);

    private static Material Carbon(string shader) =>
        Swatch(shader, metal: .5f, roughness: .30f, flakes: .5f, sparkle: 0, pattern: Pattern.Weave);

    private static Material Blocks(string shader) =>
        Swatch(shader, metal: .2f, roughness: .4f, flakes: 1, sparkle: 0, pattern: Pattern.Pixels);

    private static Material Swatch(string shader, float metal, float roughness, float flakes, float sparkle, float coat = 1,
        Pattern pattern = Pattern.None)
    {
        var material = new Material(shader);
        var values = material.Values;
        values.Set("_Metal", metal);
        values.Set("_Roughness", roughness);
        values.Set("_FlakeStrength", flakes);
        values.Set("_Sparkle", sparkle);
        values.Set("_Coat", coat);
        values.Set("_Pattern", (int)pattern);
        return material;
    }
}
