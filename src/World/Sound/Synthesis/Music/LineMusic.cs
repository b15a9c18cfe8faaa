namespace QVX.Sound.Synthesis;

/// <summary>Music at the starting line, before and after a race: half-time drums that grow with the intensity.</summary>
/// <param name="root">Index of the root that the bass starts with.</param>
/// <param name="chord">Index of the chord that the pad starts with.</param>
public sealed class LineMusic(uint seed = 13, int root = 0, int chord = 0) : Composer(140, .3f, seed)
{
    private const int BlocksInChord = 4;

    private static readonly int[] Roots = [38, 38, 36, 41, 38, 43, 36, 38];

    /// <summary>Every chord fits every root, and the D, A and E of the interface.</summary>
    private static readonly int[][] Chords =
        [[62, 69, 74], [60, 64, 69], [62, 67, 74], [65, 69, 76], [57, 64, 69], [62, 65, 69], [64, 69, 74], [60, 67, 74]];

    private static readonly int[][] Kicks = [[0, 7], [0, 3, 10], [0, 6, 7], [0, 11], [0, 3, 6, 14]];

    private int[] _kicks = Kicks[0];

    /// <summary>Number of roots to start with, which is also that of the chords.</summary>
    public static int OpeningCount => Roots.Length;

    protected override void Compose()
    {
        var heat = Intensity;
        Harmony.Add(Instruments.Pad(Seconds, Chords[(chord + Block / BlocksInChord) % Chords.Length]), 0, .75f, .2f);
        AddBass(Roots[(root + Block) % Roots.Length]);
        if (heat > .4f)
            for (var step = 0; step < Steps; step += 2)
                Harmony.Add(Instruments.Key(step % 6 == 0 ? 74 : 81, .9f), At(step), .2f * heat, .4f);

        var before = _kicks;
        while (_kicks == before) _kicks = OneOf<int[]>(Kicks);
        for (var bar = 0; bar < Steps; bar += 16)
        {
            foreach (var step in _kicks) Drums.Add(Instruments.Kick(Random), At(bar + step), .4f);
            Drums.Add(Instruments.Snare(Random), At(bar + 8), .75f * .4f, .45f);
            for (var step = 0; step < 16; step++)
                if (step % 4 == 2 || Chance(.25f + .4f * heat)) Drums.Add(Instruments.Hat(Random.Noise.Share(), Random), At(bar + step), .16f);
        }
        if (Block % 2 == 1 && Chance(.7f)) Drums.Add(Instruments.Snare(Random), At(30), .75f * .4f, .45f);
    }

    private void AddBass(int note)
    {
        var step = Seconds / Steps;
        for (var bar = 0; bar < Steps; bar += 16)
        {
            Play(bar, note, 6, isSliding: bar > 0);
            Play(bar + 10, note, 3);
            if (Chance(.5f)) Play(bar + 14, note + 12, 1.5f);
        }

        void Play(int at, int tone, float steps, bool isSliding = false)
        {
            var bass = new Bass();
            bass.Play(tone, steps * step, .9f, isSliding);
            Harmony.Add(new SampleBuffer(steps * step + .05f, _ => bass.Next()), At(at), .2f);
        }
    }
}
