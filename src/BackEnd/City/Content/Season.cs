using QVX.SerializationData.Balance;

namespace QVX.BackEnd;

/// <summary>A season of the divisions and boards. All have the same length.</summary>
public sealed class Season : BaseBalance
{
    public int SeasonNum { get; set; }
    public DateTime StartDate { get; set; }
    public TimeSpan Duration { get; set; }
    public string TitleId { get; set; } = null!;
}
