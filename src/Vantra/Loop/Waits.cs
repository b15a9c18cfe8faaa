namespace Vantra;

/// <summary>The frame and time at which a wait began.</summary>
internal readonly struct WaitStart(GameLoop loop)
{
    public readonly int Frame = loop.FrameNumber;
    public readonly double Now = loop.Clock.Now, UnscaledNow = loop.Clock.UnscaledNow;
}

/// <summary>Resumes async methods that wait for a frame, a time or a condition.</summary>
internal sealed class Waits(GameLoop loop)
{
    private readonly List<Entry> _entries = [];

    private readonly record struct Entry(Wait Wait, WaitStart Since, Action Continuation);

    public void Add(Wait wait, Action continuation) => _entries.Add(new(wait, new(loop), continuation));

    public void Resume(bool isEndOfFrame)
    {
        // Waits that are added meanwhile lie beyond the count and are checked the next time.
        var count = _entries.Count;
        var kept = 0;
        for (var i = 0; i < count; i++)
        {
            var entry = _entries[i];
            if (entry.Wait.IsForEndOfFrame != isEndOfFrame || !IsOver(entry)) _entries[kept++] = entry;
            else GameLoop.Run(entry.Continuation);
        }
        _entries.RemoveRange(kept, count - kept);
    }

    private bool IsOver(in Entry entry)
    {
        if (entry.Wait.Token.IsCancellationRequested) return true;
        try
        {
            return entry.Wait.IsOver(entry.Since, loop);
        }
        catch (Exception e) // the condition is game code and may throw
        {
            Log.Error(e);
            return true;
        }
    }
}
