using System.Numerics;
using QVX.Customizer;
using QVX.Race;
using Vantra;

namespace QVX.Presentation;

/// <summary>Creates lens flares, and the light that the cars' lamps throw on the road.</summary>
internal static class LampTemplates
{
    private static readonly Color White = new(1, .97f, .92f), Red = new(1, .03f, .05f);

    [Address("Flares/Flare_front")] private static SceneObject Front() => Flare("Flare_front", White * .5f, .30f, backwards: false);
    [Address("Flares/Flare_frontglow")] private static SceneObject FrontGlow() => Flare("Flare_frontglow", White * .5f, .30f, backwards: false);
    [Address("Flares/Flare_rear")] private static SceneObject Rear() => Flare("Flare_rear", Red * .8f, .26f, backwards: true);
    [Address("Flares/Flare_rearglow")] private static SceneObject RearGlow() => Flare("Flare_rearglow", Red * .8f, .26f, backwards: true);

    private static SceneObject Flare(string name, Color color, float size, bool backwards)
    {
        var flare = new SceneObject(name) { new LensFlare { Material = new("World/Flare"), GlobalTintColor = color, Size = size } };
        if (backwards) flare.Transform.LocalEulerAngles = new(0, 180, 0);
        return flare;
    }

    /// <summary>Returns a setter for roads whose shader computes the light of the cars, as on the strip and in the garage.</summary>
    public static CarLightsSetter Setter() => new();

    /// <summary>Returns a setter for all other roads: it lays patches of light on the ground.</summary>
    public static CarLightsSetter SetterWithGroundLights() => new()
    {
        FrontLightPrefab = OnGround("FrontLight", White, new(1.7f, 0, 5)),
        RearLightPrefab = OnGround("RearLight", Red * .5f, new(2.0f, 0, 1.4f)),
    };

    /// <param name="size">Half the size of the lit area.</param>
    private static SceneObject OnGround(string name, Color color, Vector3 size)
    {
        var placeholder = new Mesh(name) { Bounds = new(Vector3.Zero, size) };
        return new(name) { new MeshRenderer { Mesh = placeholder, Material = new("Cars/GroundLight") { Color = color } }, new CarLightOnGround() };
    }
}
