/*
 * Generates a sixteenth-note sequence sample by sample. Render calls NextStep whenever a step is
 * over; that picks the lead's pitch, the level and, on even steps, a bass note, and Render then
 * shapes them with a filter and an envelope that restart with the step. Set only stores gear and
 * progress, so a new gear is heard from the next step on, while progress also changes the running
 * one.
 */
using Vantra.Audio;

namespace QVX.Sound.Synthesis;

/// <summary>
/// Music while the cars are racing: no drums, no thirds, and every gear raises the pitch. Generated in real time, because it follows the
/// car.
/// </summary>
public sealed class RaceMusic : Signal
{
    /// <summary>
    /// One step at 140 beats per minute lasts about .107 s, for example 5142 samples at 48 kHz.
    /// </summary>
    private const int Sixteenth = (int)(60f / 140 / 4 * Mixer.SampleRate);

    private static readonly int[] GearSteps = [0, 2, 5, 7, 9, 12];
    private static readonly float[] Accents = [1, .5f, .72f, .5f];
    private static readonly int[][] Patterns =
    [
        [0, 0, 7, 0, 0, 12, 0, 7, 0, 0, 7, 0, 12, 0, 7, 0],
        [0, 7, 0, 0, 12, 0, 7, 0, 0, 7, 0, 0, 12, 7, 0, 7],
        [0, 0, 12, 0, 7, 0, 0, 12, 0, 7, 0, 0, 12, 0, 7, 12],
    ];

    private Resonator _filter = new(1000, 1.6f), _sideFilter = new(1000, 1.6f);
    private Bass _bass = new();
    private float _progress, _hertz, _first, _second, _bassGain, _level = 1;
    /// <summary>
    /// The counter starts full and _step at -1, so the first sample rendered triggers NextStep,
    /// which begins step 0 of bar 1.
    /// </summary>
    private int _gear = 1, _step = -1, _bar, _samplesInStep = Sixteenth;

    public override void Set(string parameter, float value)
    {
        // The limits keep _gear - 1 a valid index into GearSteps.
        if (parameter == SoundParameters.RaceGear) _gear = Math.Clamp((int)value, 1, GearSteps.Length);
        if (parameter == SoundParameters.RaceProgress) _progress = Math.Clamp(value, 0, 1);
    }

    public override bool Render(Span<float> left, Span<float> right)
    {
        for (var i = 0; i < left.Length; i++)
        {
            if (_samplesInStep++ >= Sixteenth) NextStep();
            var t = (float)_samplesInStep / Mixer.SampleRate;
            if (_samplesInStep % 16 == 0)
            {
                // At full progress the cutoff falls from about 4750 Hz towards 250 Hz within each
                // step, at no progress from about 1150 Hz.
                var cut = (900 + 3600 * _progress) * MathF.Exp(-t / .05f) + 250;
                _filter.Tune(cut, 1.6f);
                _sideFilter.Tune(cut, 1.6f);
            }
            var step = _hertz / Mixer.SampleRate;
            // The second saw is .6 % sharp. The sum of both goes to the middle and their
            // difference to the sides, which cancels when left and right are added.
            float a = Saw.Next(ref _first, step), b = .7f * Saw.Next(ref _second, 1.006f * step);
            var envelope = Math.Min(1, t / .002f) * MathF.Exp(-t / (.06f + .06f * _progress));
            var gain = _level * .2f * Accents[_step % 4] * envelope;
            var middle = gain * _filter.Low(a + b) + _level * _bassGain * _bass.Next();
            var side = .6f * gain * _sideFilter.Low(a - b);
            (left[i], right[i]) = (middle + side, middle - side);
        }
        return true;
    }

    private void NextStep()
    {
        _samplesInStep = 1;
        _step = (_step + 1) % 16;
        if (_step == 0) _bar++;
        // Every fourth bar builds up to the next one, which starts softly again.
        _level = _bar % 4 == 0 && _step >= 8 ? 1.5f : _bar % 4 == 1 && _bar > 1 ? .75f : 1;
        // In gear 4, for example, a 7 in the pattern gives 62 + 7 + 7 = 76. Patterns change every
        // bar and repeat after three, levels after four, so the combination repeats after twelve.
        _hertz = Notes.Hertz(62 + GearSteps[_gear - 1] + Patterns[_bar % Patterns.Length][_step]);
        if (_step % 2 != 0) return;
        var root = (_gear >= 4 ? 43 : 38) + (_step == 14 ? 12 : 0);
        // The note lasts 1.7 steps and so is released just before the next one, two steps later.
        _bass.Play(root, 1.7f * Sixteenth / Mixer.SampleRate, .35f + .4f * _progress);
        _bassGain = _step % 4 == 0 ? .07f : .14f;
    }
}
