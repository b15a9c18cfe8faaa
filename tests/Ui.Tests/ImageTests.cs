using QVX.SerializationData.Balance.Ref;
using QVX.UI;
using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests.Ui;

public sealed class ImageTests : IDisposable
{
    private readonly ScreenStage _stage = new();
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;
    private readonly RawImage _image = new();

    public ImageTests() => Scenes.Active.Add(new SceneObject("canvas") { new Canvas(), _image });

    public void Dispose()
    {
        _stage.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void OnlyTheLastRequestedPictureIsShown()
    {
        var (large, small) = (Save("large", 2000), Save("small", 2));
        _stage.Finish(Task.WhenAll(_image.LoadFromPath(large), _image.LoadFromPath(small)));
        Assert.Equal((2, true), (_image.Texture?.Width, _image.Enabled));

        _stage.Finish(_image.LoadFromPath(Path.Combine(_folder, "nothing.png")));
        Assert.Equal(2, _image.Texture?.Width);
        Assert.Single(_stage.Errors);
        File.Delete(small);
        Assert.NotNull(_stage.Finish(ImageExtensions.LoadTexture(small))); // still cached
    }

    [Fact]
    public void ARepeatedRequestCompletesOnlyWhenItsPictureIsShown()
    {
        var (former, next) = (Save("former", 2), Save("next", 2000));
        _stage.Finish(_image.LoadFromPath(former));
        _image.LoadFromPath(next).Forget();
        _stage.Finish(_image.LoadFromPath(next));
        Assert.Equal(2000, _image.Texture?.Width);
    }

    /// <summary>Otherwise, the card would show the car in its original colours until it is painted again.</summary>
    [Fact]
    public void ADamagedThumbnailIsReplacedByANewOne()
    {
        var path = Save("car", 2);
        File.WriteAllBytes(path, new byte[200]);
        Assert.Null(_stage.Finish(ImageExtensions.LoadTexture(path)));
        Assert.False(File.Exists(path));
    }

    [Fact]
    public void ARedrawnThumbnailReplacesTheOldOne()
    {
        var (path, anew) = (Save("car", 2), new Texture2D(3, 3));
        var old = _image.LoadFromPath(path);
        ImageExtensions.UpdateCarCache(path, anew);
        _stage.Finish(old);
        Assert.Same(anew, _image.Texture);

        ImageExtensions.UpdateCarCache(path, new Texture2D(4, 4));
        _stage.Finish(_image.LoadFromPath(path));
        Assert.Equal(4, _image.Texture!.Width);
    }

    [Fact]
    public void AnImageIsOnlyVisibleIfItHasAPicture()
    {
        var image = new Image { Sprite = Icon.Car };
        image.LoadFromResources("Icons/Nothing", leaveDefault: true);
        Assert.Equal((Icon.Car, true), (image.Sprite, image.Enabled));
        image.LoadFromResources("Icons/Nothing");
        Assert.Equal((null, false), (image.Sprite, image.Enabled));
        image.LoadFromResources("Icons/Icon_HardCoin");
        Assert.Equal(("Icon_HardCoin", true), (image.Sprite?.Name, image.Enabled));
    }

    [Fact]
    public void PicturesDrawnByCodeAreLoadedLikeAllOthers()
    {
        _stage.Finish(_image.LoadFromAssetRef(AssetRef.Parse("Icons/Modes/Cup")));
        Assert.Equal((Icon.Trophy, true), (_image.Sprite, _image.Enabled));
        _stage.Finish(_image.LoadFromRemote("Icons/Modes/Duel")); // remote pictures of the shop's offers may be part of the game
        Assert.Equal(Icon.Swap, _image.Sprite);
        Assert.Empty(_stage.Errors);
    }

    [Fact]
    public void ClearingAPictureCancelsEarlierRequests()
    {
        SceneObject loader = new("loader");
        var former = _image.LoadFromRemote("http://127.0.0.1:1/former.png", loader);
        _stage.Finish(_image.LoadFromRemote("", loader));
        _stage.Finish(former);
        Assert.Equal((true, false), (loader.ActiveSelf, _image.Object.ActiveSelf));
    }

    private string Save(string name, int size)
    {
        var path = Path.Combine(_folder, $"{name}.png");
        using var picture = new SKBitmap(size, size);
        using var file = File.Create(path);
        picture.Encode(file, SKEncodedImageFormat.Png, 100);
        return path;
    }
}
