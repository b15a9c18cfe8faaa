namespace QVX;

/// <summary>Something that the publisher's schemas describe.</summary>
/// <param name="Name">The schema's.</param>
/// <param name="SchemaVersion">Like 1-0-0.</param>
public sealed record SnowplowEvent(string Name, string SchemaVersion, IReadOnlyDictionary<string, object?> Data);
