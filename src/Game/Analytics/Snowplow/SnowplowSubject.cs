using Lanternfold.EventTracker;

namespace QVX;

/// <summary>Who plays, and on which device: what each event says beside its own.</summary>
internal sealed class SnowplowSubject : IEventAttributesProvider
{
    /// <summary>By the collector's names.</summary>
    public OrderedDictionary<string, string> Payload { get; } = [];

    public void SetUserId(string userId) => Payload["uid"] = userId;

    public IEventAttributes GetAttributes(IEventAttributes? extension)
    {
        var attributes = new MergedAttributes { extension };
        foreach (var (name, value) in Payload) attributes.Add(new EventAttribute(name, value));
        return attributes;
    }
}
