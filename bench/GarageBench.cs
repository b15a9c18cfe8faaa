using System.Diagnostics;
using Q2X.Dealer;
using QVX;
using QVX.Customizer;
using QVX.Render;
using QVX.UI;
using Vantra;

namespace Bench;

/// <summary>
/// A frame of the garage without rendering (target: 2 ms), and the cost of going through a list of all cars: how long each takes to
/// appear, and the longest frame in between.
/// </summary>
internal static class GarageBench
{
    private const int Frames = 600;

    public static void Run()
    {
        GameApp.Register();
        Catalogue.Add(typeof(GarageBench).Assembly);
        using var host = new GameHost("bench", 640, 360, offscreen: true);
        Quality.Settings.QualityLevel = QualityLevel.Low;
        Scenes.Load("Bench/Empty");
        Finish(Open());
        while (!Scenes.FindAll<CarGeometry>().Any()) Step();
        for (var i = 0; i < 120; i++) Step();

        Console.WriteLine($"one frame of the garage: {Time(() => { for (var i = 0; i < Frames; i++) Step(); }) / Frames:0.00} ms");
        foreach (var round in (string[])["first time", "second time"])
        {
            var (longest, sum) = (0.0, 0.0);
            var cars = CarsGarageScreen.Screen.Presenter.Model.Cars.Select(car => (car.Id, car.State.Balance.AssetName)).Skip(1).ToArray();
            foreach (var (id, asset) in cars)
            {
                var begun = Stopwatch.GetTimestamp();
                CarsGarageScreen.Screen.Presenter.OnSelectCar(id);
                while (!Scenes.FindAll<CarGeometry>().Any(car => car.Name == asset)) longest = Math.Max(longest, Time(Step));
                sum += Stopwatch.GetElapsedTime(begun).TotalMilliseconds;
            }
            Console.WriteLine($"{cars.Length} cars, {round}: {sum / cars.Length:0} ms until a car is shown, longest frame {longest:0} ms");
        }

        void Step() => host.Step(1 / 60.0, draws: false);

        void Finish(Task task)
        {
            while (!task.IsCompleted) Step();
            task.GetAwaiter().GetResult();
        }
    }

    [Address("Bench/Empty")]
    private static SceneObject[] Empty() => [];

    private static async Task Open()
    {
        await DemoPlayer.SignIn([.. (await GameContent.LoadAsync()).Get<QVX.SerializationData.Balance.Impl.GameBalance>().Cars.Select(car => car.AssetName)]);
        await CarsGarageScreen.OpenWithScene(SceneLoader.WorkshopSceneName);
    }

    /// <summary>CPU time of this thread, which other programs on the machine do not affect. Only available on Linux.</summary>
    private static double Time(Action work)
    {
        var begun = Used();
        work();
        return (Used() - begun) / 1e6;

        static long Used() => long.Parse(File.ReadAllText("/proc/thread-self/schedstat").Split(' ')[0]);
    }
}
