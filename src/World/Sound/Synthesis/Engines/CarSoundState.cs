using Vantra.Audio;

namespace QVX.Sound.Synthesis;

/// <summary>Values that the sounds of one car exchange, block by block.</summary>
public sealed class CarSoundState
{
    /// <summary>The latest block of the engine; it modulates the nitro.</summary>
    public float[] Engine { get; } = new float[Mixer.BlockLength];

    /// <summary>How far the nitro has built up, 0 to 1. It makes the engine louder; the engine resets the value after reading it.</summary>
    public float Nitro { get; set; }

    /// <summary>Number of shots that the exhaust must fire together with its flames.</summary>
    public int Shots { get; set; }
}
