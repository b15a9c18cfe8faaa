namespace Vantra;

/// <summary>The moment in which a wait began.</summary>
internal readonly struct WaitStart(GameLoop loop)
{
    public readonly int Frame = loop.FrameNumber;
    public readonly double Now = loop.Clock.Now, UnscaledNow = loop.Clock.UnscaledNow;
}

/// <summary>The asynchronous methods that wait for a frame, a time or a condition.</summary>
internal sealed class Waits(GameLoop loop)
{
    private readonly List<Entry> _entries = [];

    private readonly record struct Entry(Wait Wait, WaitStart Since, Action Continuation);

    public void Add(Wait wait, Action continuation) => _entries.Add(new(wait, new(loop), continuation));

    public void ResumeRoutinesStage() => Resume(endOfFrame: false);
    public void ResumeEndOfFrame() => Resume(endOfFrame: true);

    private void Resume(bool endOfFrame)
    {
        // Who begins to wait meanwhile stands behind the count and is looked at next time.
        var count = _entries.Count;
        var kept = 0;
        for (var i = 0; i < count; i++)
        {
            var entry = _entries[i];
            var isDue = entry.Wait.For == Wait.Kind.EndOfFrame == endOfFrame &&
                        (endOfFrame || entry.Wait.Token.IsCancellationRequested || entry.Wait.IsOver(entry.Since, loop));
            if (isDue) GameLoop.Run(entry.Continuation);
            else _entries[kept++] = entry;
        }
        _entries.RemoveRange(kept, count - kept);
    }
}
