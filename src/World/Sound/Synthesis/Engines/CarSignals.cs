using Vantra.Audio;

namespace QVX.Sound.Synthesis;

/// <summary>What the sounds of one car tell each other, block by block.</summary>
public sealed class CarSignals
{
    /// <summary>The engine's latest block; the nitro beats with it.</summary>
    public float[] Engine { get; } = new float[Mixer.BlockLength];

    /// <summary>How far the nitro has swollen, 0 to 1. It pushes the engine; the engine takes the value away.</summary>
    public float Nitro { get; set; }

    /// <summary>Shots that the exhaust shall fire with the flames.</summary>
    public int Shots { get; set; }
}
