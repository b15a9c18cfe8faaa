namespace Vantra;

/// <summary>Holds the objects that are destroyed at the end of a frame, after an optional delay.</summary>
internal sealed class DestroyQueue(FrameClock clock)
{
    private readonly List<(EngineObject Object, double Due)> _waiting = [];

    public void Add(EngineObject value, double seconds) => _waiting.Add((value, clock.Now + Math.Max(seconds, 0)));

    public void Run()
    {
        // Objects that a callback adds meanwhile are destroyed in this frame, too.
        for (var i = 0; i < _waiting.Count; i++)
        {
            if (_waiting[i].Due > clock.Now) continue;
            var value = _waiting[i].Object;
            _waiting.RemoveAt(i--);
            value.DestroyNow();
        }
    }
}
