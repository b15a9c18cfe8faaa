using Balance;
using Balance.Assets;
using QVX.BackEnd;
using QVX.Cloud.Shared.Extensions;
using QVX.Serialization;
using QVX.UI;
using QVX.SerializationData.Balance;
using QVX.SerializationData.Balance.Impl.Items;
using QVX.SerializationData.Balance.Impl;
using SerializationData.Balance.Impl.Campaign;
using QVX.SerializationData.Balance.Ref;
using QVX.Race.TrafficLight;
using Vantra;
using Vantra.Ui;
using Assets = Vantra.Assets;

namespace QVX.Tests;

public sealed class BalanceAssetTests : IDisposable
{
    private readonly GameLoop _loop = new();

    static BalanceAssetTests() => GameApp.Register();

    public void Dispose() => _loop.Dispose();

    /// <summary>Files may take long to load on a busy machine. Blocking the game's thread would wait forever.</summary>
    private void Finish(Task load)
    {
        while (!load.IsCompleted)
        {
            _loop.Step(.001);
            Thread.Yield();
        }
    }

    private BalanceDatabase LoadPackage()
    {
        var load = GameContent.LoadAsync();
        Finish(load);
        return load.Result;
    }

    [Fact]
    public void EveryAssetNamedByARecordExists()
    {
        var assets = Serializer.DeserializeFromBson<BalanceAssetData>(Assets.Load<byte[]>("Balance/Generated/BalanceAssetData"))!;
        Assert.All(assets.AssetRefs.Concat<BaseVantraAssetRef>(assets.SpriteRefs), asset => Assert.NotNull(asset.Load()));

        Assert.Equal(GameContent.ReadPackage().Version, assets.Version);

        var balance = LoadPackage();
        Assert.All(balance.GetAll<CarBalance>(), car => Assert.NotNull(car.CarIcon.Load<Texture>()));
        Assert.All(balance.GetAll<CampaignChapterBalance>(), chapter => Assert.NotNull(chapter.FullImage.Load<Texture>()));
        Assert.All(balance.GetAll<TrafficLightBalance>(), light => Assert.NotNull(light.Template.Load<TrafficLight>()));
        Assert.All(balance.GetAll<RaceTrackBalance>(), track => Assert.True(Catalogue.Find(track.SceneName) is { IsScene: true }, track.SceneName));
    }

    [Fact]
    public void PicturesOfCardsAreCached()
    {
        var car = LoadPackage().GetAll<CarBalance>().First().CarIcon;
        Assert.Null(BalanceAssetManager.FindAsset(car.Path));
        Finish(BalanceAssetManager.PreloadCardPicturesAsync());
        Assert.Same(BalanceAssetManager.FindAsset(car.Path), car.Load<Texture>());
        Assert.Null(BalanceAssetManager.FindAsset(""));
    }

    /// <summary>Rewards request them by rarity and type.</summary>
    [Fact]
    public void EveryCollectiblePartHasAnIcon()
    {
        var addresses = GameContent.City.Tokens
            .Select(token => token.ItemClass == "Workshop" ? $"{token.Rarity}/{token.Type}" : $"SPIcons/IconSP{token.Rarity}");
        Assert.All(addresses, address => Assert.NotNull(Assets.Load<Sprite>(address)));
    }

    [Fact]
    public void EveryItemInTheWikiExistsAndCanBeTapped()
    {
        var icons = LoadPackage().GetAll<CurrencyItem>().Select(item => item.Icon.Load<Sprite>()!.Name);
        Assert.Empty(CurrencyWikiScreen.Explained.Select(type => $"{type}").Except(icons));
    }

    [Fact]
    public void SynchronousLoadingReturnsTheSamePictures()
    {
        var cars = LoadPackage().GetAll<CarBalance>().ToArray();
        var loads = Task.WhenAll(cars.Select(car => car.CarIcon.LoadAsync<Texture>()));
        Finish(loads);

        Assert.Equal(cars.Select(car => car.CarIcon.Load<Texture>()), loads.Result);
    }

    [Fact]
    public void AReferenceHasTheExpectedTypeOrIsEmptyOrAnError()
    {
        var icon = AssetRef.Parse("Icons/Upgrades/Engine");
        Assert.Same(icon.Load<Sprite>(), SpriteRef.Parse(icon.Path!).LoadSprite());
        Assert.Null(SpriteRef.None.LoadSprite());
        Assert.Null(((SpriteRef?)null).SafeLoad());
        Assert.Null(AssetRef.Parse("Icons/Nothing").Load<Sprite>());

        var error = Assert.Throws<InvalidCastException>(() => icon.Load<Texture>());
        Assert.Equal("Cannot load AssetRef (Icons/Upgrades/Engine) for (Texture). Incorrect type.", error.Message);
        Assert.Null(icon.SafeLoad<Texture>());
    }
}
