/*
 * Write fills a block of bars and publishes it in _next; Render plays _current and takes over
 * _next when the block is used up. Prepare starts a new Write once _next is empty and the previous
 * one has ended, so the composer is never run twice at once by this player. Blocks return to the
 * writer through _spare.
 */
using Vantra.Audio;

namespace QVX.Sound.Synthesis;

/// <summary>Plays a piece while the next two bars are being written on another thread.</summary>
public sealed class MusicPlayer(Composer composer) : Signal
{
    private Bars? _current;
    private volatile Bars? _next, _spare;
    private Task? _writing;
    private int _position;
    private float _drumsWanted = 1;
    private SmoothedValue _drums = new(1, 1.5f);

    public override void Set(string parameter, float value)
    {
        if (parameter == SoundParameters.Drums) _drumsWanted = value;
        if (parameter == SoundParameters.Intensity) composer.Intensity = value;
    }

    public override void Prepare(bool isLive)
    {
        if (_next is not null || _writing is { IsCompleted: false }) return;
        if (isLive) _writing = Task.Run(Write);
        else Write();
    }

    public override bool Render(Span<float> left, Span<float> right)
    {
        // The gain of the drums moves once per call and is constant within the buffer.
        var drums = _drums.Next(_drumsWanted);
        for (var i = 0; i < left.Length; i++)
        {
            if (_current is not { } bars || _position == bars.Length)
            {
                if (_next is not { } next)
                {
                    // The next bars are late: the music pauses, and then continues where it was.
                    left[i..].Clear();
                    right[i..].Clear();
                    return true;
                }
                (_spare, _current, _position) = (_current, next, 0);
                _next = null;
                bars = next;
            }
            left[i] = bars.HarmonyLeft[_position] + drums * bars.DrumsLeft[_position];
            right[i] = bars.HarmonyRight[_position] + drums * bars.DrumsRight[_position];
            _position++;
        }
        return true;
    }

    private void Write()
    {
        // The first two writes find no spare and create a block each; from then on the two blocks
        // alternate.
        var bars = _spare ?? composer.CreateBars();
        _spare = null;
        composer.Write(bars);
        _next = bars;
    }
}
