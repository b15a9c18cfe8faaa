namespace Vantra;

/// <summary>
/// Names what a static method or property without arguments makes, so that the game finds it by its address:
/// <code>
/// [Address("cars/lamp")] static SceneObject Lamp() => new("lamp") { new MeshRenderer { … } };
/// [Address("Garage")] static SceneObject[] Garage() => [Floor(), Lights()];
/// </code>
/// An object is a template: it sleeps, is made once, and copies are placed. An array of objects is a scene: its
/// roots are made anew at each load and wake in their order. Anything else is an asset that all share.
/// </summary>
/// <param name="address">Parts are separated by "/", without an extension; one asset an address.</param>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Property)]
public sealed class AddressAttribute(string address) : Attribute
{
    public string Address => address;
}

/// <summary>
/// Names a static method that makes a template for every address with a beginning, from the whole address: for what
/// is too many to list, or lies in files. Null says that there is nothing of that name.
/// <code>[AddressFamily("Rims/")] static SceneObject? Rim(string address) => …</code>
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class AddressFamilyAttribute(string beginning) : Attribute
{
    public string Beginning => beginning;
}

/// <summary>
/// A static method that runs once, when the objects of the first scene stand with their authored members and none
/// of them has woken.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class BeforeFirstWakeAttribute : Attribute;
