namespace Vantra;

/// <summary>
/// A member that a template sets. Copying an object copies exactly these, in the order of their declaration, with
/// references inside the tree pointed at the copy. Arrays, lists and structs are copied in depth; of classes only
/// those that carry this attribute themselves, with all their fields. Everything else is shared.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Class)]
public sealed class AuthoredAttribute : Attribute
{
    /// <summary>An optional reference may stay empty; all others are checked in every template.</summary>
    public bool Optional { get; init; }
}
