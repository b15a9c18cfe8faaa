using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Divisions;
using QVX.SerializationData.Leaderboard;

namespace QVX.UI;

public sealed class DivisionsScreenModel
{
    public int PlayerPoints { get; set; }
    public bool IsFinalDivision { get; set; }

    /// <summary>Null between the seasons: nobody races then.</summary>
    public SubdivisionBalance? SubdivisionBalance { get; set; }

    /// <summary>Its class.</summary>
    public CarClassBalance? PlayerCurrentCar { get; set; }
    public BoardState BoardState { get; set; }
    public List<LeaderboardItem> SubdivisionLeaderBoard { get; set; } = [];

    /// <summary>His own row, wherever he stands; the board may not know him yet.</summary>
    public LeaderboardItem? PlayerItem { get; set; }
    public DateTime? SeasonEnd { get; set; }
    public int SeasonNumber { get; set; }
    public SubdivisionNameModel SubdivisionNameModel { get; } = new();
    public bool IsStarting { get; set; }
}

public enum BoardState { Loading, Loaded, NoAnswer }
