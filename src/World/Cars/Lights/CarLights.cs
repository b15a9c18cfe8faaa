using System.Numerics;
using QVX.Race;
using QVX.Render;
using Vantra;

namespace QVX.Customizer;

/// <summary>Adds lens flares to a car's lamps, and their light on the road.</summary>
public sealed class CarLights : Component
{
    private static readonly PropertyId LampStrengthId = "_LampStrength";

    private readonly List<SceneObject> _rearLights = [];
    private CarGeometry _carGeometry = null!;

    public void Init(CarGeometry geometry, CarLightsSetter setter, bool race)
    {
        _carGeometry = geometry;
        CreateFlares(setter);
        SetLights(setter);
        Enabled = race;
        if (race) ShowRearLights(false);
    }

    /// <summary>Switches the rear lights. In a race they are off until the car brakes or has won.</summary>
    public void ShowRearLights(bool on) => _rearLights.SetActive(on);

    /// <summary>Sets the brightness of the lamps themselves; 1 is that of night driving.</summary>
    public void SetLamps(float head, float tail)
    {
        foreach (var cache in _carGeometry.MeshRenderers)
            cache.MeshRenderer.Values.Set(LampStrengthId, new Vector4(head, tail, 0, 0));
        if (Object.Get<CarShaderData>() is { } presence) (presence.HeadLamps, presence.TailLamps) = (head, tail);
    }

    private void CreateFlares(CarLightsSetter setter)
    {
        if (setter.DontCreateFlares) return;
        foreach (var locator in _carGeometry.FlareLocators)
        {
            var address = "Flares/" + FlareName(locator.Object.Name);
            if (!Assets.Exists(address) || Assets.Load<SceneObject>(address) is not { } template) continue;
            var flare = template.Copy();
            locator.Object.Add(flare);
            if (flare.GetBelow<LensFlare>(includeInactive: true) is not { } glare) continue;
            glare.GlobalTintColor = glare.GlobalTintColor.WithAlpha(setter.Brightness);
            if (address.Contains("rear")) _rearLights.Add(glare.Object);
        }
    }

    /// <summary>Returns the name of a flare's template; the words in the locator's name select it.</summary>
    internal static string FlareName(string locator)
    {
        var place = Has("rear") ? "_rear" : Has("front") ? "_front" : "";
        var kind = Has("fog") ? "fog" : Has("diod") || Has("_side") ? "diod" : Has("glow") ? "glow" : "";
        return $"Flare{place}{kind}{(Has("small") ? "small" : "")}";

        bool Has(string word) => locator.Contains(word, StringComparison.Ordinal);
    }

    private void SetLights(CarLightsSetter setter)
    {
        if (setter.FrontLightPrefab is { } front)
        {
            if (_carGeometry.FrontFlareRightLocator is { Object.ActiveInHierarchy: true })
                CreateLights(_carGeometry.FrontLightRightLocator, front, setter.Brightness);
            if (_carGeometry.FrontFlareLeftLocator is { Object.ActiveInHierarchy: true })
                CreateLights(_carGeometry.FrontLightLeftLocator, front, setter.Brightness);
        }
        if (setter.RearLightPrefab is { } rear && CreateLights(_carGeometry.RearLightLocator, rear, setter.Brightness) is { } light)
            _rearLights.Add(light);
    }

    private SceneObject? CreateLights(Transform? locator, SceneObject template, float brightness)
    {
        if (locator is null) return null;
        var light = template.Copy();
        locator.Object.Add(light);
        if (light.Get<CarLightOnGround>() is { } onGround) onGround.Init(_carGeometry, locator);
        else light.Transform.LocalPosition = new(0, .05f, 0);
        if (light.GetBelow<MeshRenderer>(includeInactive: true) is { Material: not null } renderer)
        {
            var material = CarGeometry.GetMaterial(renderer);
            material.Color *= brightness;
        }
        return light;
    }
}
