using QVX.SerializationData.Balance;

namespace QVX.BackEnd;

/// <summary>One of the city's own clubs, founded by AI drivers.</summary>
public sealed class Club : BaseBalance
{
    public string FullName { get; set; } = null!;

    /// <summary>Identifies the club in calls.</summary>
    public string Tag { get; set; } = null!;

    /// <summary>The record of its icon.</summary>
    public string Emblem { get; set; } = null!;

    /// <summary>The driver who leads it.</summary>
    public string Leader { get; set; } = null!;

    public string About { get; set; } = null!;
}
