/*
 * Alternates between silence and a clip. Prepare has the set generated on another thread and puts
 * a clip into _next; Render counts the pause down, plays the clip to its end and draws a new
 * pause.
 */
using Vantra.Audio;

namespace QVX.Sound.Synthesis;

/// <summary>Plays a random clip of a set at random intervals, for example announcements.</summary>
public sealed class RandomClipSignal(ClipSet clips, float shortestPause, float longestPause) : Signal
{
    private readonly Lazy<Task> _clipsTask = new(() => Task.Run(() => _ = clips.Clips));
    private WhiteNoise _chance = new((uint)Environment.TickCount);
    private volatile ClipSignal? _next;
    private int _pause = (int)(shortestPause / 2 * Mixer.SampleRate);

    public override void Prepare(bool isLive)
    {
        if (!isLive) _clipsTask.Value.Wait();
        if (_next is null && _clipsTask.Value.IsCompletedSuccessfully) _next = new(clips.Next());
    }

    public override bool Render(Span<float> left, Span<float> right)
    {
        // The pause runs only while a clip is ready. During playback it stays at or below 0, so
        // the clip continues with each call.
        if (_next is { } clip && (_pause -= left.Length) <= 0)
        {
            if (clip.Render(left, right)) return true;
            _next = null;
            _pause = (int)(_chance.Between(shortestPause, longestPause) * Mixer.SampleRate);
            return true;
        }
        left.Clear();
        right.Clear();
        return true;
    }
}
