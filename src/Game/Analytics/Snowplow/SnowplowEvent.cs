namespace QVX;

/// <summary>An event that is described by one of the publisher's schemas.</summary>
/// <param name="Name">Name of the schema.</param>
/// <param name="SchemaVersion">Such as 1-0-0.</param>
public sealed record SnowplowEvent(string Name, string SchemaVersion, IReadOnlyDictionary<string, object?> Data);
