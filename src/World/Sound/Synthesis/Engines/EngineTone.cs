namespace QVX.Sound.Synthesis;

/// <summary>
/// Settings for the sound of one car's engine, from a file under <c>content/cars/sound</c>. If it sounds thin: more Body. Boomy: less
/// Formant1. Like a toy: more Noise and Lump. Harsh: less Muffler and Steep. Dull: more Presence. Too much like another car: more
/// Formant2. Afterwards <c>tools/Sounds level</c> restores the loudness.
/// </summary>
public sealed class EngineTone
{
    public const float FirstLevel = .4f, LevelStep = .1f;

    public string Engine = "";

    /// <summary>Crank angle at which each cylinder fires, within two turns.</summary>
    public float[] FiringDegrees = [];
    /// <summary>Which of the two exhausts each cylinder belongs to.</summary>
    public int[] Banks = [];

    /// <summary>Tones of an electric motor, which has no cylinders: their frequencies in turns of the motor, and their loudness.</summary>
    public float[] MotorOrders = [], MotorStrengths = [];

    public float Idle, Limit, LimiterHz;

    // Exhaust: metres to the manifold and to the tail, and how much is reflected at their ends.
    public float Pipe, Reflection, Tail, TailGain;

    /// <summary>How much of one bank is heard in the other one's pipe.</summary>
    public float CrossTalk;

    /// <summary>Milliseconds by which the longest header is later than the shortest.</summary>
    public float HeaderSpread;

    // One pulse: milliseconds of its front, how much its loud parts steepen, and the variation between cylinders and between turns.
    public float Rise, Steep, Imbalance, Lump;

    public float Muffler, Presence, Formant1Hz, Formant1, Formant2Hz, Formant2, BodyHz, Body;

    /// <summary>Frequency in hertz above which the air between exhaust and listener dampens the sound.</summary>
    public float Air;

    public float IntakeHz, Intake, Noise, ValveGear;
    public float Turbo, Supercharger, Crackle;
    public float Drive, IdleGain, Overrun, Gain;

    /// <summary>
    /// Additional gain under full load by engine speed, from <see cref="FirstLevel"/> of the limit on. It compensates for resonances,
    /// which would make the engine louder at some speeds.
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
