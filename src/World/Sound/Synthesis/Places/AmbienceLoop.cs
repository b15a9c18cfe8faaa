/*
 * Plays silence until the shared task has delivered its clip, then loops that clip with a fade-in
 * and a gain that follows the rain. Prepare starts the task through the Lazy and, when live,
 * merely checks on it, so it has to be called again until the clip is there; otherwise it waits.
 */
using Vantra.Audio;

namespace QVX.Sound.Synthesis;

/// <summary>Plays a loop as soon as it has been generated.</summary>
/// <param name="rainDecibels">How much louder the place is in the rain.</param>
public sealed class AmbienceLoop(Lazy<Task<Clip>> loop, float rainDecibels = 0) : Signal
{
    private volatile ClipSignal? _clip;
    private SmoothedValue _fadeIn = new(0, .5f);
    private float _rain, _smoothedRain;

    public override void Prepare(bool isLive)
    {
        if (_clip is not null) return;
        var task = loop.Value;
        if (!isLive) task.Wait();
        if (task.IsCompletedSuccessfully) _clip = new(task.Result, loop: true);
    }

    public override void Set(string parameter, float value)
    {
        if (parameter == SoundParameters.Rain) _rain = value;
    }

    public override bool Render(Span<float> left, Span<float> right)
    {
        if (_clip is not { } clip)
        {
            left.Clear();
            right.Clear();
            return true;
        }
        clip.Render(left, right);
        _smoothedRain += (_rain - _smoothedRain) * .002f;
        // The fade starts with the clip, because Render returns earlier while there is none. With
        // rainDecibels at 6, full rain doubles the amplitude.
        var gain = _fadeIn.Next(1) * MathF.Pow(10, rainDecibels * _smoothedRain / 20);
        for (var i = 0; i < left.Length; i++) (left[i], right[i]) = (gain * left[i], gain * right[i]);
        return true;
    }
}
