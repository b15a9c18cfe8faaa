using Balance;
using Balance.Assets;
using QVX.Cloud.Shared.Extensions;
using QVX.Serialization;
using QVX.SerializationData.Balance;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Ref;
using Vantra;
using Vantra.Ui;
using Assets = Vantra.Assets;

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

    /// <summary>Pictures that the game makes of its models and scenes are left out here.</summary>
    [Fact]
    public void EveryIconThatARecordNamesIsThere()
    {
        GameApp.Register();
        using var loop = new GameLoop();
        var assets = Serializer.DeserializeFromBson<BalanceAssetData>(Assets.Load<byte[]>("Balance/Generated/BalanceAssetData"))!;
        var icons = assets.AssetRefs.Concat<BaseVantraAssetRef>(assets.SpriteRefs)
            .Where(asset => asset.Path!.StartsWith("Icons/", StringComparison.Ordinal) && !asset.Path.StartsWith("Icons/Cars/", StringComparison.Ordinal));

        Assert.All(icons, icon => Assert.NotNull(icon.Load<Sprite>()));
    }

    [Fact]
    public void AReferenceWithoutPathIsNothing()
    {
        using var loop = new GameLoop();
        Assert.Null(SpriteRef.None.LoadSprite());
        Assert.Null(((SpriteRef?)null).SafeLoad());
    }
}
