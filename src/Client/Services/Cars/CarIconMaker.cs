using System.Security.Cryptography;
using System.Text;
using QVX;
using QVX.Cloud.Shared.Data;
using QVX.Customizer;
using QVX.Files;
using QVX.NftCars;
using QVX.Presentation;
using Vantra;

namespace Util;

/// <summary>
/// Renders thumbnails of the player's cars in their own paint and parts, in the background, one after another and each look
/// once. A car in its factory look uses the picture that ships with the game.
/// </summary>
public sealed class CarIconMaker
{
    private const int HashLength = 12;

    private readonly Dictionary<string, Task<bool>> _requests = [];
    private Task _last = Task.CompletedTask;

    public static CarIconMaker Current => GameLoop.Current.Part<CarIconMaker>();
    public static string RootPath => Path.Combine(AppData.Folder.Path, "CarThumbnails");

    /// <summary>
    /// Returns the name of the picture that shows the car's current look, or null for a car in its factory look. Tokenised cars
    /// always have one, since other players see it, too.
    /// </summary>
    public static string? GetPictureName(CarStateObject car)
    {
        if (car.State.ThumbnailIconFileName is { Length: > 0 } known) return known;
        var look = VisibleLook(car.State);
        return !car.State.IsTokenized && look == VisibleLook(FactoryState(car.State)) || !IsPlain(car.Id) ? null
            : $"{car.Id}-{Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(look.ToString())))[..HashLength]}";
    }

    /// <summary>Returns null when there is no such picture. The name may come from a server, so only plain file names are accepted.</summary>
    public static string? FindFile(string name) => HasFile(name) ? FilePath(name) : null;

    private static bool HasFile(string name) => IsPlain(name) && File.Exists(FilePath(name));

    /// <returns>Whether a new picture was made.</returns>
    public Task<bool> MakeCarIcon(CarStateObject car)
    {
        if (GetPictureName(car) is not { } name) return Task.FromResult(false);
        var state = car.State.Copy();
        return Make(name, state.Balance.AssetName, () => CarCustomizer.From(state), file => Replace(name, car.Id, file, state));
    }

    /// <summary>Renders the car of another player.</summary>
    /// <param name="look">Called once the model is loaded.</param>
    public Task<bool> MakeCarIcon(string name, string model, Func<Customize> look) => Make(name, model, () => CarCustomizer.From(look(), model), static _ => { });

    private static bool NeedRender(string name) => Device.GraphicsName != "none" && IsPlain(name) && !HasFile(name);

    /// <param name="onSaved">Receives the picture after its file was saved.</param>
    private Task<bool> Make(string name, string model, Func<CarCustomizer> look, Action<byte[]> onSaved)
    {
        if (!NeedRender(name)) return Task.FromResult(false);
        if (_requests.TryGetValue(name, out var running) && !running.IsCompleted) return running;
        return _requests[name] = RenderNext(_last, name, model, look, onSaved);
    }

    private async Task<bool> RenderNext(Task before, string name, string model, Func<CarCustomizer> look, Action<byte[]> onSaved)
    {
        var done = new TaskCompletionSource();
        _last = done.Task;
        try
        {
            await before;
            using var portrait = new CarPictureRenderer();
            var file = await portrait.RenderThumbnail(model, look);
            await Task.Run(() => SaveThumbnail(FilePath(name), file));
            onSaved(file);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or OperationCanceledException)
        {
            Log.Warning($"The thumbnail of {model} could not be rendered: {e.Message}");
            return false;
        }
        finally
        {
            done.SetResult();
        }
    }

    private static void Replace(string name, string carId, byte[] file, CarState car)
    {
        if (car.IsTokenized) Publish(name, carId, file, car).Forget();
        else foreach (var old in FindUnusedIcons(name, carId, RootPath)) File.Delete(FilePath(old));
    }

    private static void SaveThumbnail(string path, byte[] file)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        AtomicFile.Write(path, file);
    }

    /// <summary>Uploads a picture of the car for other players.</summary>
    private static async Task Publish(string name, string carId, byte[] photograph, CarState car)
    {
        await Task.Run(() =>
        {
            SaveThumbnail(Path.Combine(CarImageUploader.CarIconsPath, name + ".png"), CarCollectorCard.CombineTextures(photograph, car));
            // An older picture that still waits for its upload would arrive later and be taken for the newest.
            foreach (var old in FindUnusedIcons(name, carId, CarImageUploader.CarIconsPath)) File.Delete(Path.Combine(CarImageUploader.CarIconsPath, old + ".png"));
        });
        await CarImageUploader.Current.UploadWithToken(name + ".png");
        await CleanupUnusedIcons(name, carId);
    }

    /// <summary>Deletes pictures that the back end no longer lists, locally and in the store. Other players may still see the rest.</summary>
    private static async Task CleanupUnusedIcons(string name, string carId)
    {
        if (FindUnusedIcons(name, carId, RootPath) is not { Length: > 0 } unused) return;
        var listed = (await Services.Server.MethodExecutor.GetAvailableCarIcons(Services.User.Game.PlayerId, carId)).FileNames;
        if (listed is not { Length: > 0 }) return; // the back end does not know the car
        foreach (var old in unused.Except(listed))
        {
            File.Delete(FilePath(old));
            await CarImageUploader.Current.TryDeleteUnusedImage(old + ".png");
        }
    }

    /// <summary>Returns the pictures of looks that the car had before.</summary>
    private static string[] FindUnusedIcons(string name, string carId, string folder) =>
        [.. Directory.GetFiles(folder, "*.png").Select(static file => Path.GetFileNameWithoutExtension(file)).Where(old => old != name && CarData.IsImageOf(carId, old))];

    /// <summary>Returns the look without parts that are invisible on a parked car.</summary>
    private static Customize VisibleLook(CarState car) => car.Customization with { SmokeColor = null, UnderglowColor = null };

    private static CarState FactoryState(CarState car)
    {
        var sold = new CarState(car.ExternalId, car.IsTokenized, car.Edition);
        sold.Initialize("", Services.ContextInitializer);
        return sold;
    }

    private static string FilePath(string name) => Path.Combine(RootPath, name + ".png");

    private static bool IsPlain(string name) =>
        name is [not '.', ..] && !name.Contains("..") && name.All(static sign => char.IsAsciiLetterOrDigit(sign) || sign is '-' or '_' or '.');
}
