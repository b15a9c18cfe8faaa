using Lanternfold.EventTracker;

namespace QVX;

/// <summary>The player and the device: attributes that are added to each event.</summary>
internal sealed class SnowplowSubject : IEventAttributesProvider
{
    /// <summary>Values by the collector's field names.</summary>
    public OrderedDictionary<string, string> Payload { get; } = [];

    public void SetUserId(string userId) => Payload["uid"] = userId;

    public IEventAttributes GetAttributes(IEventAttributes? extension)
    {
        var attributes = new MergedAttributes { extension };
        foreach (var (name, value) in Payload) attributes.Add(new EventAttribute(name, value));
        return attributes;
    }
}
