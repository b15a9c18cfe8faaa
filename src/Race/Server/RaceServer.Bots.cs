using FixMath;
using LiteNetLib;
using Plugins.Vyro.Common.Models;
using QVX.Net.Packets;

namespace QVX.Race;

/// <summary>Drives the bots and sends their actions to the clients, like those of any other player.</summary>
public sealed partial class RaceServer
{
    private bool _aiIsBurnouted;

    /// <summary>Sends the bots' pedals to the clients until the start.</summary>
    private void SendBotPedals(long tick)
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
                // The server simulates the same car, so it applies the grip as well.
                var bonus = (Fix64)race.DriverAi!.ProcessBurnoutBonusAI(car, tick);
                race.ApplyBurnout(car, bonus);
                _server.SendPacketAll(new CarBurnoutPacket(carIndex, bonus), DeliveryMethod.ReliableOrdered);
            }
            if (race.IsSyncRmpStarted(tick))
                _server.SendPacketAll(new CarAccelPacket(carIndex, car.PhysCar.Engine.Accelerator.PedalInput), DeliveryMethod.Unreliable);
        }
        _aiIsBurnouted |= race.IsBurnouted(tick);
    }

    /// <summary>Schedules a bot's control. There is only one at a time, because the car's state does not reflect a scheduled control yet.</summary>
    private void ScheduleBotControl(CommonCar car, CarControl control)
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
