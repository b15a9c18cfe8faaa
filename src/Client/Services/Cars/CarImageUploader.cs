using QVX;
using QVX.Cloud.Shared.Remote;
using QVX.Cloud.Shared.Remote.Cloud;
using Server.Remote.Calls;
using Vantra;

namespace Util;

/// <summary>
/// Uploads pictures of tokenised cars so that other players can see them, one after another. A picture that could not be sent is
/// kept and retried at the next start of the game.
/// </summary>
public sealed class CarImageUploader
{
    private static readonly HttpClient Http = new() { Timeout = TimeSpan.FromMinutes(1) };

    private Task _last = Task.CompletedTask;
    private bool _hasFailed;

    public static CarImageUploader Current => GameLoop.Current.Part<CarImageUploader>();
    public static string CarIconsPath => Path.Combine(AppData.Folder.Path, "CarThumbnailsWithBg");

    private static string PlayerId => Services.User.Game.PlayerId;

    /// <summary>Null where the back end keeps the pictures itself.</summary>
    private static CarImageStore? Store => Services.Server.Link is CloudLink ? new(Services.Server.MethodExecutor, Http) : null;

    /// <summary>Uploads what earlier runs have left.</summary>
    public void TryUploadAllImages()
    {
        if (!Directory.Exists(CarIconsPath)) return;
        foreach (var file in Directory.GetFiles(CarIconsPath, "*.png")) UploadWithToken(Path.GetFileName(file)).Forget();
    }

    /// <returns>A task that never fails.</returns>
    public Task UploadWithToken(string filename) => Enqueue(() => _hasFailed ? Task.CompletedTask : TryUploadImage(Path.Combine(CarIconsPath, filename)));

    /// <inheritdoc cref="UploadWithToken"/>
    public Task TryDeleteUnusedImage(string fileName) =>
        Enqueue(() => Store?.DeleteImage(fileName) ?? Services.Server.MethodExecutor.Ask(PlayerId, new StoreCarImageCall(fileName, null)));

    private async Task TryUploadImage(string imagePath)
    {
        if (!File.Exists(imagePath)) return; // sent meanwhile
        _hasFailed = true;
        var (name, image) = (Path.GetFileName(imagePath), await File.ReadAllBytesAsync(imagePath));
        try
        {
            await (Store?.UploadImage(name, image) ?? Services.Server.MethodExecutor.Ask(PlayerId, new StoreCarImageCall(name, image)));
        }
        catch (LambdaRemoteException e) when (e.IsRefused)
        {
            _hasFailed = false; // the others may still be accepted: this one may belong to another player of this machine
            throw;
        }
        _hasFailed = false;
        File.Delete(imagePath);
    }

    private Task Enqueue(Func<Task> work) => _last = Run(_last, work);

    private static async Task Run(Task before, Func<Task> work)
    {
        await before;
        try
        {
            await work();
        }
        catch (Exception e)
        {
            Log.Warning($"A car picture could not be uploaded or deleted: {e.Message}");
        }
    }
}
