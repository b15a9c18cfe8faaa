using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>Replaces the object's materials that have any of the named properties with copies, and changes these together.</summary>
public sealed class MaterialSetuper
{
    private readonly PropertyId[] _properties;
    private readonly Material[][] _materials;

    public MaterialSetuper(SceneObject root, string[] propertyNames, bool hierarhical)
    {
        _properties = Array.ConvertAll(propertyNames, name => (PropertyId)name);
        var renderers = hierarhical ? root.GetAllBelow<MeshRenderer>(includeInactive: true).ToArray() : root.Get<MeshRenderer>() is { } own ? [own] : [];
        var clones = renderers.SelectMany(renderer => renderer.Materials).Distinct()
            .Where(material => _properties.Any(material.Has))
            .ToDictionary(material => material, material => material.Clone());
        foreach (var renderer in renderers)
            renderer.Materials = Array.ConvertAll(renderer.Materials, material => clones.GetValueOrDefault(material, material));
        _materials = Array.ConvertAll(_properties, property => clones.Values.Where(clone => clone.Has(property)).ToArray());
    }

    public void SetVector(int index, Vector4 vector)
    {
        foreach (var material in _materials[index]) material.Values.Set(_properties[index], vector);
    }

    public void SetFloat(int index, float value)
    {
        foreach (var material in _materials[index]) material.Values.Set(_properties[index], value);
    }
}
