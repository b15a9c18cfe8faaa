using QVX.SerializationData.Balance.Impl.Divisions;

namespace QVX.UI;

/// <summary>
/// When the running season ends. The ladder stands for years; the seasons on it are the back end's, which tells the end of this
/// one. Until it has, nobody knows it.
/// </summary>
internal sealed class SeasonClock
{
    private DateTime? _next;

    public DateTime? GetEnd(DivisionSeasonBalance season) => _next < season.EndDate ? _next : _next is null ? null : season.EndDate;

    /// <summary>Of the running season; null as long as the back end has not answered. The ladder's own number counts where it tells none.</summary>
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
