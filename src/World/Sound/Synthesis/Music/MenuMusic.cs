namespace QVX.Sound.Synthesis;

/// <summary>Music of the menus and the garage: slow chords, a few keys, and unobtrusive drums.</summary>
public sealed class MenuMusic(uint seed = 11) : Composer(76, .42f, seed)
{
    private const int BlocksInSection = 4;

    /// <summary>Notes of each chord, first the bass, then the pad; and the chords that may follow.</summary>
    private static readonly (int[] Notes, int[] Next)[] Chords =
    [
        ([50, 57, 60, 65, 76], [1, 3, 2]), ([46, 53, 62, 65, 69], [2, 4, 0]), ([41, 57, 60, 67, 69], [4, 3, 0]),
        ([43, 58, 62, 65, 69], [0, 5, 1]), ([48, 55, 62, 65, 69], [0, 3, 5]), ([45, 55, 60, 64, 67], [1, 0]),
    ];

    /// <summary>Transpositions in semitones, one for every 64 bars; D, A and E stay in the scale.</summary>
    private static readonly int[] Keys = [0, -5, 2];

    private readonly List<(int Step, int Note)> _motif = [];
    private int _chord, _before = -1, _padAlone;
    private bool _hasKeys, _hasDrums;

    protected override void Compose()
    {
        if (Block > 0) NextChord();
        if (Block % BlocksInSection == 0) (_hasKeys, _hasDrums) = (Chance(.8f), Chance(.75f) && Block % 16 < 12);
        if (Block > 0 && Block % 32 == 0) _padAlone = OneOf(1, 2);
        var key = Keys[Block / 32 % Keys.Length];
        var notes = Chords[_chord].Notes.Select(note => note + key).ToArray();

        Harmony.Add(Instruments.Pad(Seconds, notes[1..]), 0, .85f, .15f);
        if (_padAlone-- > 0) return;
        AddBass(notes[0] > 44 ? notes[0] - 12 : notes[0]);
        if (_hasKeys) AddKeys(notes);
        if (_hasDrums) AddDrums();
    }

    /// <summary>Selects the next chord. Four out of five times, one that would lead straight back is replaced.</summary>
    private void NextChord()
    {
        var next = OneOf<int>(Chords[_chord].Next);
        while (next == _before && Chance(.8f)) next = OneOf<int>(Chords[_chord].Next);
        (_before, _chord) = (_chord, next);
    }

    private void AddBass(int note)
    {
        var bass = new Bass();
        bass.Play(note, .7f * Seconds, .15f);
        Harmony.Add(new SampleBuffer(.7f * Seconds + .1f, _ => bass.Next()), 0, .13f);
    }

    private void AddKeys(int[] notes)
    {
        if (_motif.Count == 0 || Chance(.35f))
        {
            _motif.Clear();
            var step = OneOf(0, 2, 4);
            for (var i = OneOf(3, 4, 5); i > 0 && step < Steps - 2; i--)
            {
                _motif.Add((step, Random.Noise.Below(notes.Length - 1)));
                step += OneOf(2, 3, 5, 6);
            }
        }
        else if (Chance(.4f))
        {
            var changed = Random.Noise.Below(_motif.Count);
            _motif[changed] = (_motif[changed].Step, Random.Noise.Below(notes.Length - 1));
        }
        foreach (var (step, note) in _motif)
            Harmony.Add(Instruments.Key(notes[1 + note] + 12, Random.Noise.Between(.9f, 1.4f)), At(step), .26f, .5f);
    }

    private void AddDrums()
    {
        for (var bar = 0; bar < Steps; bar += 16)
        {
            Drums.Add(Instruments.Kick(Random), At(bar), .26f);
            if (Chance(.7f)) Drums.Add(Instruments.Kick(Random), At(bar + OneOf(7, 10)), .26f);
            // The click of the interface's buttons, so that pressing one always fits the music.
            Drums.Add(InterfaceCues.Relay(1), At(bar + 8), .9f * .2f, .3f);
            for (var step = 1; step < 16; step += 2)
                if (Chance(.62f)) Drums.Add(Instruments.Hat(Random.Noise.Share(), Random), At(bar + step + (step % 4 == 3 ? .2f : 0)), .16f);
        }
    }
}
