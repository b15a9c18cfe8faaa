using System.Globalization;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.BotSettings;
using SerializationData.Balance.Impl.Campaign;

namespace QVX.Content;

/// <summary>
/// The intended strength of rivals, independent of how the physics treat their cars. It is given in the sections [shares] and
/// [handicaps]; <see cref="RivalTuner"/> finds matching cars.
/// </summary>
public sealed class RivalGoals
{
    private readonly Dictionary<CampaignRaceBalance, float> _shares = [];
    private readonly Dictionary<BotDifficultyBalance, (float Slowest, float Fastest)> _handicaps = [];

    public RivalGoals(IReadOnlyList<Row> rows, GameBalance balance, ContentErrors errors)
    {
        foreach (var race in balance.CampaignRaces)
            if (Find("shares", race.CampaignChapter.Name) is { } row) _shares[race] = (float)row.Number(race.Order.ToString(CultureInfo.InvariantCulture), errors);
        foreach (var bots in balance.GetBotDifficulties().Where(bots => !bots.IsDefault))
            if (Find("handicaps", bots.Name) is { } row) _handicaps[bots] = ((float)row.Number("Slowest", errors), (float)row.Number("Fastest", errors));

        Row? Find(string section, string name)
        {
            var row = rows.FirstOrDefault(row => row.Type == section && row.Name == name);
            if (row is null) errors.Add(rows[0].Place with { Line = 1 }, name, $"has no row under [{section}]");
            return row;
        }
    }

    /// <summary>
    /// The strength of a campaign rival, as a share of all upgrades: the rival is as fast as an average driver who has this share in
    /// the first car of the class. Below 0, the rival is slower than a stock car.
    /// </summary>
    public float this[CampaignRaceBalance race] => _shares[race];

    /// <summary>The seconds that a bot loses over a quarter mile to a perfect driver in the player's car.</summary>
    public (float Slowest, float Fastest) this[BotDifficultyBalance bots] => _handicaps[bots];
}
