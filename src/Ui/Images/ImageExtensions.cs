using System.Runtime.CompilerServices;
using Balance.Assets;
using QVX.SerializationData.Balance.Ref;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// Fills images of screens: from assets, records, files and the web. An image is visible exactly when it has a
/// picture. Textures take time: of several loads into one image the last that was asked for counts, whichever comes
/// first, and the same one again changes nothing. What is missing is no picture, with one line in the log.
/// </summary>
public static class ImageExtensions
{
    private static readonly ConditionalWeakTable<RawImage, Request> Requests = [];

    /// <summary>What an image was asked to show last.</summary>
    private sealed class Request
    {
        public object? Source;
        public Texture? Shown;
    }

    /// <param name="leaveDefault">What the template shows stays unless there is something better.</param>
    public static void LoadFromResources(this Image? image, string path, bool leaveDefault = false) =>
        ApplyLoadedSprite(image, Assets.Load<Sprite>(path), leaveDefault);

    /// <summary>The picture of a configuration record; an empty reference is no picture.</summary>
    public static void LoadFromAssetRef(this Image? image, BaseVantraAssetRef? assetRef, bool leaveDefault = false) =>
        ApplyLoadedSprite(image, assetRef is { HasValue: true } ? assetRef.Load<Sprite>() : null, leaveDefault);

    /// <inheritdoc cref="LoadFromResources(Image?,string,bool)"/>
    public static Task LoadFromResources(this RawImage? image, string path, bool leaveDefault = false) =>
        Fill(image, path, () => Assets.LoadAsync<Texture>(path), leaveDefault);

    /// <inheritdoc cref="LoadFromAssetRef(Image?,SpriteRef?,bool)"/>
    public static Task LoadFromAssetRef(this RawImage? image, BaseVantraAssetRef? assetRef, bool leaveDefault = false) =>
        assetRef is { HasValue: true }
            ? Fill(image, assetRef.Path, () => assetRef.LoadAsync<Texture>(), leaveDefault)
            : Fill(image, null, () => Task.FromResult<Texture?>(null), leaveDefault);

    /// <summary>A file on the player's disk. Without it the image stays as it is.</summary>
    public static Task LoadFromPath(this RawImage? image, string path) => Fill(image, path, async () => await LoadTexture(path), leaveDefault: true);

    /// <summary>A picture from the web. One that does not come leaves the image as it was.</summary>
    /// <param name="loader">Shown instead of the image until then.</param>
    public static async Task LoadFromRemote(this RawImage image, string imageUrl, SceneObject? loader = null)
    {
        loader.SetActiveSafety(true);
        image.Object.SetActive(false);
        if (string.IsNullOrEmpty(imageUrl)) return;
        await Fill(image, imageUrl, async () => await WebPictures.Load(imageUrl, image.Lifetime), leaveDefault: true);
        if (!image.Exists() || Requests.GetOrCreateValue(image).Source as string != imageUrl) return; // something newer is coming
        loader.SetActiveSafety(false);
        image.Object.SetActive(true);
    }

    /// <summary>A PNG or JPEG; none, with a line in the log, when there is no such file or picture.</summary>
    public static async Task<Texture2D?> LoadTexture(string path)
    {
        if (TextureCache.Current.GetFromCache(path) is { } known) return known;
        try
        {
            var texture = await Texture2D.DecodeAsync(await File.ReadAllBytesAsync(path));
            if (texture is null) EngineLog.Error($"Failed to load texture. {path} holds no picture.");
            else TextureCache.Current.AddToCache(path, texture);
            return texture;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            EngineLog.Error($"Failed to load texture. {path}: {e.Message}");
            return null;
        }
    }

    /// <summary>A thumbnail was drawn anew.</summary>
    public static void UpdateCarCache(string path, Texture2D texture) => TextureCache.Current.AddToCache(path, texture);

    private static void ApplyLoadedSprite(Image? image, Sprite? sprite, bool leaveDefault)
    {
        if (!image.Exists()) return;
        if (sprite is not null || !leaveDefault) image.Sprite = sprite;
        image.Enabled = image.Sprite is not null;
    }

    private static async Task Fill(RawImage? image, string? source, Func<Task<Texture?>> load, bool leaveDefault)
    {
        if (!image.Exists()) return;
        var request = Requests.GetOrCreateValue(image);
        if (source is not null && Equals(request.Source, source) && request.Shown.Exists() && image.Texture == request.Shown) return;
        request.Source = source;
        if (!leaveDefault) image.Enabled = false;
        var texture = await load();
        if (!image.Exists() || !Equals(request.Source, source)) return;
        request.Shown = texture;
        ApplyLoadedTexture(image, texture, leaveDefault);
    }

    private static void ApplyLoadedTexture(RawImage image, Texture? texture, bool leaveDefault)
    {
        if (texture is not null || !leaveDefault) image.Texture = texture;
        image.Enabled = image.Texture is not null;
    }
}
