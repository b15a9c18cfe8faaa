using Balance;
using Vantra;

namespace QVX.Tests.Session;

/// <summary>The real configuration, read once for all tests.</summary>
internal static class TestContent
{
    public static BalanceDatabase Balance { get; } = Read();

    private static BalanceDatabase Read()
    {
        GameApp.Register();
        BalanceDatabase? balance = null;
        // Files are read by a game, and the thread of the test may have its own.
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
