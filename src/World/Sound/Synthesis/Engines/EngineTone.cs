namespace QVX.Sound.Synthesis;

/// <summary>
/// How the engine of one car sounds: a file under <c>content/cars/sound</c>, for people to turn its dials. Thin: more
/// Body. Boomy: less Formant1. Like a toy: more Noise and Lump. Harsh: less Muffler and Steep. Dull: more Presence.
/// Too much like another car: more Formant2. Afterwards <c>tools/Sounds level</c> brings the loudness back.
/// </summary>
public sealed class EngineTone
{
    public const float FirstLevel = .4f, LevelStep = .1f;

    public string Engine = "";

    /// <summary>When each cylinder fires within two turns of the crank, and into which of the two exhausts.</summary>
    public float[] FiringDegrees = [];
    public int[] Banks = [];

    /// <summary>Of an electric motor, which has no cylinders: its tones in turns of the motor, and how loud each is.</summary>
    public float[] MotorOrders = [], MotorStrengths = [];

    public float Idle, Limit, LimiterHz;

    // Exhaust: metres to the manifold and to the tail, and how much comes back from their ends.
    public float Pipe, Reflection, Tail, TailGain;

    /// <summary>How much of one bank is heard in the other one's pipe.</summary>
    public float CrossTalk;

    /// <summary>Milliseconds by which the longest header is later than the shortest.</summary>
    public float HeaderSpread;

    // One pulse: milliseconds of its front, how hard loud parts run ahead, and how much cylinders and turns differ.
    public float Rise, Steep, Imbalance, Lump;

    public float Muffler, Presence, Formant1Hz, Formant1, Formant2Hz, Formant2, BodyHz, Body;

    /// <summary>Hertz above which the way from the exhaust to the ear takes the sharpness off.</summary>
    public float Air;

    public float IntakeHz, Intake, Noise, ValveGear;
    public float Turbo, Supercharger, Crackle;
    public float Drive, IdleGain, Overrun, Gain;

    /// <summary>
    /// Beside Gain under full load, from <see cref="FirstLevel"/> of the limit on: what rings at one speed must not be louder there.
    /// </summary>
    public float[] Levels = [1, 1];

    /// <param name="revs">Share of the limit.</param>
    public float LevelAt(float revs)
    {
        var place = Math.Clamp((revs - FirstLevel) / LevelStep, 0, Levels.Length - 1);
        var index = Math.Min((int)place, Levels.Length - 2);
        return Levels[index] + (Levels[index + 1] - Levels[index]) * (place - index);
    }

    public bool IsElectric => MotorOrders.Length > 0;
}
