namespace QVX.SerializationData.Balance.Impl.Divisions;

/// <summary>A season of ranked races. Both dates are inclusive.</summary>
public sealed class DivisionSeasonBalance : BaseBalance
{
    public int SeasonNum { get; set; }
    public DateTime StartDate { get; set; }
    public DateTime EndDate { get; set; }
    public List<CarClassBalance> ActiveCarClasses { get; set; } = [];
}
