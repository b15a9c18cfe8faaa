using Balance;
using QVX.BackEnd;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Tests;

/// <summary>A back end with the real content, and a clock and files in the hands of the test.</summary>
internal sealed class TestCity : IDisposable
{
    public static readonly BalanceDatabase Balance = BalanceDatabase.LoadFromSources(
        new BalanceSource("", File.OpenRead(Path.Combine(AppContext.BaseDirectory, "content", "Balance", "Generated", "BalancePackageData.package"))));

    public TestCity(IStateFiles? files = null)
    {
        Files = files ?? new MemoryFolder();
        Core = Start();
    }

    public ManualTime Time { get; } = new();
    public IStateFiles Files { get; }
    public BackEndCore Core { get; private set; }
    public GameBalance Rules => Balance.Get<GameBalance>();

    /// <summary>Begins anew from the files, as after a crash.</summary>
    public void Restart() => Core = Start();

    public void Dispose() => Core.Dispose();

    private BackEndCore Start() => new(new BackEndSetup { Balance = Balance, Files = Files, Time = Time, Random = new Random(1) });
}
