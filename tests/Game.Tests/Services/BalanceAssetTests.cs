using Balance;
using Balance.Assets;
using QVX.Cloud.Shared.Extensions;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Ref;
using Vantra;

namespace QVX.Tests.Services;

public class BalanceAssetTests
{
    [Fact]
    public void TheGameComesWithItsConfiguration()
    {
        using var loop = new GameLoop();
        var load = BalanceAssetManager.LoadPackageAsync();
        SpinWait.SpinUntil(() => { loop.Step(.001); return load.IsCompleted; }, 10_000);

        var balance = BalanceDatabase.LoadFromSources(new BalanceSource("", new MemoryStream(load.Result!.Data))).Get<GameBalance>();
        Assert.Equal("D", balance.GetCarByAssetName("kettra_boxen").CarClass.Name);
    }

    [Fact]
    public void AReferenceWithoutPathIsNothing()
    {
        using var loop = new GameLoop();
        Assert.Null(SpriteRef.None.LoadSprite());
        Assert.Null(((SpriteRef?)null).SafeLoad());
    }
}
