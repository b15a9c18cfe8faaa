using System.Runtime.CompilerServices;
using Balance.Assets;
using QVX.SerializationData.Balance.Ref;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// Fills images of screens: from assets, records and files. An image is visible exactly when it has a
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
        public EngineObject? Shown;
        public Task Loading = Task.CompletedTask;
    }

    /// <summary>Completes when the screen's own pictures are there, so that it need not be seen without them.</summary>
    public static Task WaitForPictures(this SceneObject screen) => Task.WhenAll(screen.GetAllBelow<RawImage>(includeInactive: true)
        .Select(static image => Requests.TryGetValue(image, out var request) ? request.Loading : Task.CompletedTask));

    /// <param name="leaveDefault">What the template shows stays unless there is something better.</param>
    public static void LoadFromResources(this Image? image, string path, bool leaveDefault = false) =>
        ApplyLoadedSprite(image, Assets.Load<Sprite>(path), leaveDefault);

    /// <summary>The picture of a configuration record; an empty reference is no picture.</summary>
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

    /// <summary>A file on the player's disk. Without it the image stays as it is.</summary>
    public static Task LoadFromPath(this RawImage? image, string path) => Fill(image, path, async () => await LoadTexture(path), leaveDefault: true);

    /// <summary>A PNG or JPEG; none, with a line in the log, when there is no such file or picture.</summary>
    public static async Task<Texture2D?> LoadTexture(string path)
    {
        if (TextureCache.Current.GetFromCache(path) is { } known) return known;
        try
        {
            var texture = await Texture2D.DecodeAsync(await File.ReadAllBytesAsync(path));
            if (TextureCache.Current.GetFromCache(path) is { } newer) return newer; // drawn anew, or read for another image
            if (texture is null)
            {
                Log.Error($"Failed to load texture. {path} holds no picture.");
                File.Delete(path); // whoever makes it looks whether there is one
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

    /// <summary>A thumbnail was drawn anew. Images that show the old one take it when they are asked again.</summary>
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

    /// <summary>Nothing else was asked for since.</summary>
    internal static bool IsLastAskedFor(RawImage image, string source) => Requests.GetOrCreateValue(image).Source as string == source;

    internal static async Task Fill(RawImage? image, string? source, Func<Task<object?>> load, bool leaveDefault)
    {
        if (!image.Exists()) return;
        var request = Requests.GetOrCreateValue(image);
        if (source is not null && Equals(request.Source, source) && request.Shown.Exists() && Shown(image) == request.Shown) return;
        request.Source = source;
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
