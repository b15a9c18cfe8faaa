namespace QVX.Cloud.Shared.Data;

/// <summary>The result of a car's last test drive. Times are in seconds.</summary>
public sealed class RaceStatsState
{
    /// <summary>To 60 miles an hour.</summary>
    public decimal Time60 { get; set; }

    /// <summary>To 100 miles an hour.</summary>
    public decimal Time100 { get; set; }

    public decimal Distance18Time { get; set; }
    public decimal Distance14Time { get; set; }
    public decimal Distance12Time { get; set; }
    public decimal OverallRaceTime { get; set; }
    public decimal MaxSpeed { get; set; }

    /// <summary>The time between the green light and the car's first movement.</summary>
    public decimal StartDelay { get; set; }

    /// <summary>What the burnout added to the tyres' friction multiplier.</summary>
    public decimal Burnout { get; set; }

    public bool IsEmpty => OverallRaceTime == 0 && MaxSpeed == 0;

    /// <summary>Returns 0 for distances whose time is not recorded.</summary>
    public decimal GetDistanceTime(Distance distance) => distance switch
    {
        Distance.Distance12 => Distance12Time,
        Distance.Distance14 => Distance14Time,
        Distance.Distance18 => Distance18Time,
        _ => 0,
    };

    /// <summary>Resets everything except the times of the distances.</summary>
    public void Clear() => Time60 = Time100 = OverallRaceTime = MaxSpeed = StartDelay = Burnout = 0;
}
