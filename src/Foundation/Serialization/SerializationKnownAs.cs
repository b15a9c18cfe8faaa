namespace QVX.Serialization;

/// <summary>A further name under which peers and older files may refer to a record. It is read, never written.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class SerializationKnownAs(string assemblyName, string typeName) : Attribute
{
    public string AssemblyName { get; } = assemblyName;
    public string TypeName { get; } = typeName;
}
