namespace Vantra;

/// <summary>
/// Marks a member that a template sets. Copying an object copies exactly these members, in the order of their declaration;
/// references inside the tree then point to the copy. Arrays, lists and structs are copied deeply, and so are classes that
/// carry this attribute themselves, with all their fields. Everything else is shared.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Class)]
public sealed class AuthoredAttribute : Attribute
{
    /// <summary>Whether the reference may stay empty. Tests check all others in every template.</summary>
    public bool Optional { get; init; }
}
