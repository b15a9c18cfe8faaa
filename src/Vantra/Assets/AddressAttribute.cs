namespace Vantra;

/// <summary>
/// Registers, under an address, what a static method or property without arguments returns:
/// <code>
/// [Address("cars/lamp")] static SceneObject Lamp() => new("lamp") { new MeshRenderer { … } };
/// [Address("Garage")] static SceneObject[] Garage() => [Floor(), Lights()];
/// </code>
/// A single object is a template: it is created once, never wakes, and copies of it are placed in scenes. An array of objects
/// is a scene: its roots are created at each load and wake in their order. Anything else is a shared asset.
/// </summary>
/// <param name="address">Parts are separated by "/", without an extension. Each address is unique.</param>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Property)]
public sealed class AddressAttribute(string address) : Attribute
{
    public string Address => address;
}

/// <summary>
/// Registers a static method that creates a template for every address with a prefix: for templates that are too numerous to list, or are
/// stored in files. It gets the whole address, and returns null when there is no such template.
/// <code>[AddressFamily("Rims/")] static SceneObject? Rim(string address) => …</code>
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class AddressFamilyAttribute(string prefix) : Attribute
{
    public string Prefix => prefix;
}

/// <summary>
/// Marks a static method that runs once, when the objects of the first scene exist with their authored
/// members, but none of them has woken.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class BeforeFirstWakeAttribute : Attribute;
