using QVX.SerializationData.Balance;

namespace QVX.BackEnd;

/// <summary>An AI driver of the city, whom players race when there is no other player.</summary>
public sealed class Driver : BaseBalance
{
    public string FullName { get; set; } = null!;
    public string Country { get; set; } = null!;

    /// <summary>The name of the class.</summary>
    public string CarClass { get; set; } = null!;

    /// <summary>The name of the car's record.</summary>
    public string Car { get; set; } = null!;

    /// <summary>0 drives like a beginner, 1 without a mistake.</summary>
    public double Skill { get; set; }

    /// <summary>The name of the driver's club.</summary>
    public string? Club { get; set; }
}
