using QVX.SerializationData.Balance;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.BotSettings;
using SerializationData.Balance.Impl.Campaign;

namespace QVX.Content;

public sealed partial class ContentRules
{
    // Fallbacks: the traffic light of the race display, and the scene for races without a track of their own.
    private const string Countdown = "TLightUiCountdown";
    private const string CommonScene = "RaceDownTownDay";

    private void CheckRaces()
    {
        Require(_database.GetAll<TrafficLightBalance>().Any(light => light is CountdownTrafficLightBalance { Name: Countdown, IsUi: true }),
            $"there must be a CountdownTrafficLightBalance {Countdown} with IsUi");
        foreach (var light in _database.GetAll<TrafficLightBalance>())
            Require(light.IsUi == light is CountdownTrafficLightBalance, light, "countdowns, and only they, belong into the display (IsUi)");

        foreach (var track in _database.GetAll<RaceTrackBalance>())
            Require(track.Distance != Distance.Distance0, track, "needs a length");
        Require(_database.GetAll<RaceTrackBalance>().Any(track => track.SceneName == CommonScene), $"there must be a track in the scene {CommonScene}");

        Require(Balance.RaceModes.Any(mode => !mode.IsInvisible), "there must be a RaceModeBalance that can be seen");
        foreach (var modes in Balance.RaceModes.GroupBy(mode => mode.Mode).Where(group => group.Count() > 1))
            Error(modes.Last(), $"{modes.First().Name} is of the mode {modes.Key} already");
        foreach (var mode in Balance.RaceModes)
        {
            Require(mode.IsOnline == mode.Mode is RaceMode.PvP or RaceMode.PvPAnte, mode, "duels, and only they, are raced online");
            Require(mode.TicketCost <= (mode.TicketConfig?.MaxTickets ?? 0), mode, "costs more tickets than a player can have");
        }

        foreach (var rotation in Balance.TrackRotations) Require(rotation.Duration > TimeSpan.Zero, rotation, "needs a Duration");

        var bots = Balance.GetBotDifficulties();
        Require(bots.Count == 0 || bots.Any(bot => bot.IsDefault), "one BotDifficultyBalance must be without a RaceMode: it serves all others");
        foreach (var bot in bots) Require(IsRange(bot), bot, "has a Min above its Max");
    }

    private static bool IsRange(BotDifficultyBalance bot) =>
        bot.TorqueMin <= bot.TorqueMax && bot.WeightMin <= bot.WeightMax && bot.GripMin <= bot.GripMax
        && bot.GearShiftMin <= bot.GearShiftMax && bot.NitroMin <= bot.NitroMax;
}
