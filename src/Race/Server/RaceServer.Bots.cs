using FixMath;
using LiteNetLib;
using Plugins.Vyro.Common.Models;
using QVX.Net.Packets;

namespace QVX.Race;

/// <summary>Bots are driven here. Clients hear what they do, as of any other player.</summary>
public sealed partial class RaceServer
{
    private bool _aiIsBurnouted;

    /// <summary>Until the start, clients see of the bots what their drivers do with the pedal.</summary>
    private void TellBots(long tick)
    {
        var race = Updater.DragRace;
        if (!Updater.RaceIsLaunched || race.IsRaceEnded || !race.IsPrepared(tick)) return;

        foreach (var car in race.CarsAI)
        {
            int carIndex = race.GetCarIndex(car);
            if (race.HasBurnout && !race.IsBurnouted(tick))
            {
                var pedal = (Fix64)race.DriverAi!.ProcessBurnoutAccelAI(car, tick);
                _server.SendPacketAll(new CarAccelPacket(carIndex, pedal), DeliveryMethod.Unreliable);
            }
            else if (race.HasBurnout && !_aiIsBurnouted)
            {
                // The server drives the same car, so the grip is its own too.
                var bonus = (Fix64)race.DriverAi!.ProcessBurnoutBonusAI(car, tick);
                race.ApplyBurnout(car, bonus);
                _server.SendPacketAll(new CarBurnoutPacket(carIndex, bonus), DeliveryMethod.ReliableOrdered);
            }
            if (race.IsSyncRmpStarted(tick))
                _server.SendPacketAll(new CarAccelPacket(carIndex, car.PhysCar.Engine.Accelerator.PedalInput), DeliveryMethod.Unreliable);
        }
        _aiIsBurnouted |= race.IsBurnouted(tick);
    }

    /// <summary>One decision at a time: what a bot sees does not yet contain the last one.</summary>
    private void DecideForBot(CommonCar car, CarControl control)
    {
        int carIndex = Updater.DragRace.GetCarIndex(car);
        if (Updater.Controls.HasControls(carIndex)) return;

        long tick = Loop.FixedTick + RaceTiming.ProcessAIInputDelayTicks;
        var packet = new CarControlPacket(tick, carIndex, control);
        Log.Debug($"Add car AI control index: {carIndex}, tick: {tick} = {control}, server tick: {Loop.FixedTick}");
        Updater.Controls.Add(packet);
        _server.SendPacketAll(packet, DeliveryMethod.ReliableOrdered);
    }
}
