using QVX.SerializationData.Balance.Impl.Divisions;

namespace QVX.UI;

/// <summary>
/// The end and the number of the running season. The ladder is configured for years, but the back end decides when a season ends;
/// both are unknown until it has answered.
/// </summary>
internal sealed class SeasonClock
{
    private DateTime? _next;

    public DateTime? GetEnd(DivisionSeasonBalance season) => _next < season.EndDate ? _next : _next is null ? null : season.EndDate;

    /// <summary>Returns the number of the running season; null until the back end has answered. If it names none, the number of the ladder counts.</summary>
    public int? GetNumber(DivisionSeasonBalance season) => Services.Server.RunningSeason is > 0 and var number ? number : _next is null ? null : season.SeasonNum;

    /// <returns>Whether the back end has answered.</returns>
    public async Task<bool> Load()
    {
        if (_next > Services.GetTime() || Services.User.Id is not { } player) return true;
        try
        {
            _next = (await Services.Server.GetLeaderboardNextSeasonSchedule(player))?.UtcDateTime;
            return true;
        }
        catch (Exception e)
        {
            Log.Error(e);
            return false;
        }
    }
}
