/*
 * Checks what a race is built from: traffic lights, tracks, modes, track rotations and bots.
 * CheckRaces takes them in turn and requires the fallback light and scene named by the constants
 * to exist. IsRange tests the limits of a bot difficulty.
 */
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
        // Type, name and IsUi must all fit the same record.
        Require(_database.GetAll<TrafficLightBalance>().Any(light => light is CountdownTrafficLightBalance { Name: Countdown, IsUi: true }),
            $"there must be a CountdownTrafficLightBalance {Countdown} with IsUi");
        // The type test binds tighter than ==, so this compares two booleans: a countdown without
        // IsUi fails, and so does another light with it.
        foreach (var light in _database.GetAll<TrafficLightBalance>())
            Require(light.IsUi == light is CountdownTrafficLightBalance, light, "IsUi must be set for countdowns, and only for them");

        foreach (var track in _database.GetAll<RaceTrackBalance>())
            Require(track.Distance != Distance.Distance0, track, "needs a Distance");
        Require(_database.GetAll<RaceTrackBalance>().Any(track => track.SceneName == CommonScene), $"there must be a track in the scene {CommonScene}");

        Require(Balance.RaceModes.Any(mode => !mode.IsInvisible), "there must be a visible RaceModeBalance");
        // A Mode may belong to one record only; the last of a group is reported.
        foreach (var modes in Balance.RaceModes.GroupBy(mode => mode.Mode).Where(group => group.Count() > 1))
            Error(modes.Last(), $"{modes.First().Name} already has the Mode {modes.Key}");
        foreach (var mode in Balance.RaceModes)
        {
            // Reads as IsOnline == (Mode is PvP or PvPAnte), because the whole pattern belongs to
            // the type test.
            Require(mode.IsOnline == mode.Mode is RaceMode.PvP or RaceMode.PvPAnte, mode, "IsOnline must be set for duels, and only for them");
            // Without a TicketConfig the maximum is 0, so such a mode must not cost tickets. With
            // MaxTickets of 5, a cost of 5 still passes.
            Require(mode.TicketCost <= (mode.TicketConfig?.MaxTickets ?? 0), mode, "costs more tickets than a player can have");
        }

        foreach (var rotation in Balance.TrackRotations) Require(rotation.Duration > TimeSpan.Zero, rotation, "needs a Duration");

        var bots = Balance.GetBotDifficulties();
        // Having no bot difficulties at all is allowed; the default is needed as soon as there is
        // one.
        Require(bots.Count == 0 || bots.Any(bot => bot.IsDefault), "one BotDifficultyBalance must have no RaceMode: it is used for all other modes");
        foreach (var bot in bots) Require(IsRange(bot), bot, "has a Min above its Max");
    }

    /// <summary>
    /// Equal limits are allowed and leave a single value.
    /// </summary>
    private static bool IsRange(BotDifficultyBalance bot) =>
        bot.TorqueMin <= bot.TorqueMax && bot.WeightMin <= bot.WeightMax && bot.GripMin <= bot.GripMax
        && bot.GearShiftMin <= bot.GearShiftMax && bot.NitroMin <= bot.NitroMax;
}
