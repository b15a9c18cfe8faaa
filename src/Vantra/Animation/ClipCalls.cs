using System.Collections;

namespace Vantra;

/// <summary>
/// What the events of clips may call on their object:
/// <code>new ClipCalls { { "smoke", AuthoredCall.To(smoke, static s => s.Play()) } }</code>
/// </summary>
public sealed class ClipCalls : Component, IEnumerable
{
    [Authored] private List<ClipCall> Calls { get; } = [];

    public void Add(string name, AuthoredCall call) => Calls.Add(new(name, call));

    /// <summary>Invokes the calls of that name. An unknown name is logged.</summary>
    public void Make(string name)
    {
        var isKnown = false;
        foreach (var call in Calls)
        {
            if (call.Name != name) continue;
            isKnown = true;
            call.Call.Invoke();
        }
        if (!isKnown) Log.Error($"{this}: a clip calls \"{name}\", which is not registered.");
    }

    IEnumerator IEnumerable.GetEnumerator() => Calls.GetEnumerator();

    private readonly record struct ClipCall(string Name, AuthoredCall Call);
}
