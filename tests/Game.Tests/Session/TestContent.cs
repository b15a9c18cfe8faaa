using Balance;
using Q2X.RaceServer.Common;
using QVX.BackEnd;
using QVX.Race;
using Vantra;

namespace QVX.Tests.Session;

/// <summary>The real configuration, read once for all tests.</summary>
internal static class TestContent
{
    public static BalanceDatabase Balance { get; } = Read();
    public static CityContent City { get; } = CityContent.Load(File.ReadAllBytes(PathOf(CityContent.PackagePath + ".package")));
    public static IReadOnlyDictionary<string, FullCarDesc> Cars { get; } = CarsFile.Load(PathOf("VyroConfigs/cars.json"));

    private static string PathOf(string name) => Path.Combine(AppContext.BaseDirectory, "content", name);

    private static BalanceDatabase Read()
    {
        GameApp.Register();
        BalanceDatabase? balance = null;
        // Only a game can load files, and the test's thread may already have one.
        var thread = new Thread(() =>
        {
            using var loop = new GameLoop();
            var reading = GameContent.LoadAsync();
            SpinWait.SpinUntil(() =>
            {
                loop.Step(.001);
                return reading.IsCompleted;
            });
            balance = reading.Result;
        });
        thread.Start();
        thread.Join();
        return balance!;
    }
}
