namespace QVX.Serialization;

/// <summary>
/// Marks a record that may be stored or sent. The serializer writes and creates marked types only, whatever a
/// document names; classes derived from a marked one are marked too, enumerations used as type arguments
/// (map keys) need the mark of their own.
/// <para>Stored are public fields, public properties that hold a value, and private members with
/// <c>[JsonProperty]</c>. Properties that only compute are not.</para>
/// </summary>
/// <param name="module">The module that peers know the record under, one of <see cref="RecordModule"/>.</param>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Interface | AttributeTargets.Enum)]
public sealed class RecordAttribute(string module = RecordModule.Rules) : Attribute
{
    public string Module { get; } = module;
}

/// <summary>
/// Module names as they stand in stored files and messages. They are part of the format and independent of
/// how the game's assemblies are called.
/// </summary>
public static class RecordModule
{
    /// <summary>Shared rules: state, commands, events, calls.</summary>
    public const string Rules = "QVX.Cloud.Shared.Vantra";

    /// <summary>Balance and item records.</summary>
    public const string Data = "QVX.Cloud.Shared.Vantra.SerializationData";

    public const string Shared = "QvxShared";
    public const string Serialization = "Serialization";
}
