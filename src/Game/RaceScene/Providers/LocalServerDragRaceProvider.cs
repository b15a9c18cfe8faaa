using System.Security.Cryptography;
using QVX.Cloud.Shared.Data;
using QVX.Customizer;
using Vantra;

namespace QVX.Race;

/// <summary>For developers: an online race whose server runs inside the game, over a connection that can be made as bad as needed.</summary>
public sealed class LocalServerDragRaceProvider(int minLatency, int maxLatency, int lostChance) : OnlineDragRaceProvider
{
    private const string CarsConfigsFilePath = "VyroConfigs/cars.json", Loopback = "127.0.0.1", PlayerId = "1", OpponentId = "2";

    // A random key, so that only this game can connect.
    private readonly string _key = RandomNumberGenerator.GetHexString(32);
    private RaceServer? _raceServer;

    public override void Setup(float distance, Surface surface, bool isBurnout, CarLightsSetter? carLightsSetter, CarUnderglowLightProbesApplier? carUnderglowLightProbesApplier)
    {
        base.Setup(distance, surface, isBurnout, carLightsSetter, carUnderglowLightProbesApplier);
        _raceServer = new(port: 0, _key, loopbackOnly: true);
        _raceServer.Updater.DragRace.SetupRace(distance, IsWetAsphalt, isBurnout);
    }

    public override void StartDebug(RaceClient.CarParams playerCar, RaceClient.CarParams opponentCar, Action<float, bool, bool> onStart)
    {
        var (server, cars) = (_raceServer!, CarsFile.Load(Path.Combine(AppContext.BaseDirectory, "content", CarsConfigsFilePath)));
        Add(PlayerId, playerCar, isBot: false);
        if (!string.IsNullOrEmpty(opponentCar.AssetName)) Add(OpponentId, opponentCar, isBot: true);
        server.Run();
        SetupClient(PlayerId, new RemoteRaceServerProvider(_key, Loopback, server.Server.LocalPort), minLatency, maxLatency, lostChance);
        base.StartDebug(playerCar, opponentCar, onStart);

        void Add(string id, RaceClient.CarParams car, bool isBot) =>
            server.Updater.AddCar(id, car.AssetName, RaceServerUpdater.CreateCar(cars[car.AssetName], IsWetAsphalt, car.UpgradeParams), carId: null, isBot, upgradeRandState: 0);
    }

    public override void Stop()
    {
        base.Stop();
        _raceServer?.Stop().Forget();
    }
}
