namespace QVX.Serialization;

/// <summary>An alias that peers and older files may use for a record. It is read, but never written.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class SerializationKnownAs(string assemblyName, string typeName) : Attribute
{
    public string AssemblyName { get; } = assemblyName;
    public string TypeName { get; } = typeName;
}
