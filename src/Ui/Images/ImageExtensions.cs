using System.Runtime.CompilerServices;
using Balance.Assets;
using QVX.SerializationData.Balance.Ref;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// Loads pictures into images, from assets, records and files. An image is visible only while it has a
/// picture. Textures load asynchronously: of several requests for one image the latest wins, regardless of the order in which they
/// complete, and repeating a request has no effect. For a missing picture the image is hidden and one line is logged.
/// </summary>
public static class ImageExtensions
{
    private static readonly ConditionalWeakTable<RawImage, Request> Requests = [];

    /// <summary>The latest request for an image.</summary>
    private sealed class Request
    {
        public object? Source;
        public EngineObject? Shown;
        public Task Loading = Task.CompletedTask;
    }

    /// <summary>Completes when the pictures of a screen are loaded, so that it can be shown complete.</summary>
    public static Task WaitForPictures(this SceneObject screen) => Task.WhenAll(screen.GetAllBelow<RawImage>(includeInactive: true)
        .Select(static image => Requests.TryGetValue(image, out var request) ? request.Loading : Task.CompletedTask));

    /// <param name="leaveDefault">Whether to keep the template's picture if there is no other.</param>
    public static void LoadFromResources(this Image? image, string path, bool leaveDefault = false) =>
        ApplyLoadedSprite(image, Assets.Load<Sprite>(path), leaveDefault);

    /// <summary>Loads the picture that a configuration record refers to. An empty reference means no picture.</summary>
    public static void LoadFromAssetRef(this Image? image, BaseVantraAssetRef? assetRef, bool leaveDefault = false) =>
        ApplyLoadedSprite(image, assetRef is { HasValue: true } ? assetRef.Load<Sprite>() : null, leaveDefault);

    /// <inheritdoc cref="LoadFromResources(Image?,string,bool)"/>
    public static Task LoadFromResources(this RawImage? image, string path, bool leaveDefault = false) =>
        Fill(image, path, () => Assets.LoadAsync(path, typeof(object)), leaveDefault);

    /// <inheritdoc cref="LoadFromAssetRef(Image?,BaseVantraAssetRef?,bool)"/>
    public static Task LoadFromAssetRef(this RawImage? image, BaseVantraAssetRef? assetRef, bool leaveDefault = false) =>
        image.Exists() ? Requests.GetOrCreateValue(image).Loading = assetRef is { HasValue: true }
            ? Fill(image, assetRef.Path, assetRef.LoadAsync, leaveDefault)
            : Fill(image, null, () => Task.FromResult<object?>(null), leaveDefault) : Task.CompletedTask;

    /// <summary>Loads a file from the player's disk. Without the file, the image does not change.</summary>
    public static Task LoadFromPath(this RawImage? image, string path) => Fill(image, path, async () => await LoadTexture(path), leaveDefault: true);

    /// <summary>Reads a PNG or JPEG file. Returns null and logs the reason if there is no such file or it is not a picture.</summary>
    public static async Task<Texture2D?> LoadTexture(string path)
    {
        if (TextureCache.Current.GetFromCache(path) is { } known) return known;
        try
        {
            var texture = await Texture2D.DecodeAsync(await File.ReadAllBytesAsync(path));
            if (TextureCache.Current.GetFromCache(path) is { } newer) return newer; // rendered again or read for another image in the meantime
            if (texture is null)
            {
                Log.Error($"Failed to load texture. {path} is not a picture.");
                File.Delete(path); // so that it is created again, which depends on whether the file exists
            }
            else TextureCache.Current.AddToCache(path, texture);
            return texture;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"Failed to load texture. {path}: {e.Message}");
            return null;
        }
    }

    /// <summary>Replaces a cached thumbnail that was rendered again. Images with the old one load it on their next request.</summary>
    public static void UpdateCarCache(string path, Texture2D texture)
    {
        TextureCache.Current.AddToCache(path, texture);
        foreach (var (_, request) in Requests)
            if (Equals(request.Source, path)) request.Shown = null;
    }

    private static void ApplyLoadedSprite(Image? image, Sprite? sprite, bool leaveDefault)
    {
        if (!image.Exists()) return;
        if (sprite is not null || !leaveDefault) image.Sprite = sprite;
        image.Enabled = image.Sprite is not null;
    }

    /// <summary>Whether this was the latest request for the image.</summary>
    internal static bool IsLatestRequest(RawImage image, string source) => Requests.GetOrCreateValue(image).Source as string == source;

    internal static async Task Fill(RawImage? image, string? source, Func<Task<object?>> load, bool leaveDefault)
    {
        if (!image.Exists()) return;
        var request = Requests.GetOrCreateValue(image);
        if (source is not null && Equals(request.Source, source) && request.Shown.Exists() && Shown(image) == request.Shown) return;
        (request.Source, request.Shown) = (source, null); // the former picture may stay visible, but is not that of this source
        if (!leaveDefault) image.Enabled = false;
        var picture = await load();
        if (!image.Exists() || !Equals(request.Source, source)) return;
        if (picture is not (null or Texture or Sprite)) Log.Error($"\"{source}\" is a {picture.GetType().Name}, not a picture.");
        request.Shown = picture as Texture ?? picture as Sprite as EngineObject;
        ApplyLoadedTexture(image, request.Shown, leaveDefault);
    }

    private static EngineObject? Shown(RawImage image) => image.Texture ?? image.Sprite as EngineObject;

    private static void ApplyLoadedTexture(RawImage image, EngineObject? picture, bool leaveDefault)
    {
        if (picture is not null || !leaveDefault) (image.Texture, image.Sprite) = (picture as Texture, picture as Sprite);
        image.Enabled = Shown(image) is not null;
    }
}
