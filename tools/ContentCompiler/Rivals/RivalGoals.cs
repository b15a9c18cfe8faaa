using System.Globalization;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.BotSettings;
using SerializationData.Balance.Impl.Campaign;

namespace QVX.Content;

/// <summary>
/// How good rivals are meant to be, whatever the physics make of their cars. The sections [shares] and [handicaps] say so;
/// <see cref="RivalTuner"/> finds the cars for it.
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
    /// A rival of the campaign is as fast as an average driver whose first car of the class has this share of all that its upgrades
    /// give. Below 0 he is slower than a stock car.
    /// </summary>
    public float this[CampaignRaceBalance race] => _shares[race];

    /// <summary>Seconds over the quarter mile that a bot loses to a faultless driver in the player's car.</summary>
    public (float Slowest, float Fastest) this[BotDifficultyBalance bots] => _handicaps[bots];
}
