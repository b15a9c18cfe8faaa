namespace Vantra;

/// <summary>
/// A member that a template sets. Copying an object copies exactly these, with references inside the tree
/// pointed at the copy.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AuthoredAttribute : Attribute
{
    /// <summary>An optional reference may stay empty; all others are checked in every template.</summary>
    public bool Optional { get; init; }
}
