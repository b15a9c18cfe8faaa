namespace QVX.Serialization;

/// <summary>
/// Marks a type that may be stored or sent. The serializer writes and creates only marked types, whatever a document names. Derived
/// classes inherit the mark; enumerations that are used as type arguments, such as map keys, need their own.
/// <para>Public fields, public properties that hold a value and private members with
/// <c>[JsonProperty]</c> are stored. Computed properties are not.</para>
/// </summary>
/// <param name="module">The module that peers know the record under, one of <see cref="RecordModule"/>.</param>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Interface | AttributeTargets.Enum)]
public sealed class RecordAttribute(string module = RecordModule.Rules) : Attribute
{
    public string Module { get; } = module;
}

/// <summary>Module names in stored files and messages. They are part of the format and independent of the names of the game's assemblies.</summary>
public static class RecordModule
{
    /// <summary>Shared rules: state, commands, events, calls.</summary>
    public const string Rules = "QVX.Cloud.Shared.Vantra";

    /// <summary>Balance and item records.</summary>
    public const string Data = "QVX.Cloud.Shared.Vantra.SerializationData";

    public const string Shared = "QvxShared";
    public const string Serialization = "Serialization";
}
