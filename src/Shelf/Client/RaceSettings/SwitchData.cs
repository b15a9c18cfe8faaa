namespace QVX.Race;

public enum SwitchType
{
    NEVERMIND = 0,
    NITRO = 1,
    GEAR = 2,
    START = 3,
}

/// <summary>One recorded input of a driver.</summary>
public sealed class SwitchData
{
    /// <summary>Creates a gear shift.</summary>
    /// <param name="relativePosition">Share of the track.</param>
    /// <param name="time">Seconds.</param>
    public SwitchData(float relativePosition, float time, float speed, int rpm, Grade grade) : this(time, speed, rpm, grade)
    {
        Type = SwitchType.GEAR;
        RelativePosition = Math.Clamp(relativePosition, 0, 1);
    }

    /// <summary>Creates a use of nitro.</summary>
    /// <param name="lengthPercents">Share of the track over which it was active.</param>
    public SwitchData(float relativePosition, float lengthPercents, float time, float speed, int rpm) : this(time, speed, rpm, default)
    {
        Type = SwitchType.NITRO;
        RelativePosition = Math.Clamp(relativePosition, 0, 1);
        LengthPercents = Math.Clamp(lengthPercents, 0, 1);
    }

    /// <summary>Creates a launch.</summary>
    public SwitchData(int rpm, Grade grade) : this(0, 0, rpm, grade) => Type = SwitchType.START;

    public SwitchData(float time, float speed, int rpm, Grade grade) => (Time, Speed, Rpm, Grade) = (time, speed, rpm, grade);

    public SwitchType Type { get; }
    public float RelativePosition { get; }
    public float LengthPercents { get; }
    public float Time { get; }
    public float Speed { get; }
    public int Rpm { get; }
    public Grade Grade { get; }
}
