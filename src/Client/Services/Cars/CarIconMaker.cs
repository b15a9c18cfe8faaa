using System.Security.Cryptography;
using System.Text;
using QVX;
using QVX.Cloud.Shared.Data;
using QVX.Customizer;
using QVX.Presentation;
using Vantra;

namespace Util;

/// <summary>
/// Photographs the player's cars in their own paint and parts, for their cards. One after the other, beside the game; each look
/// once. A car that looks as it was sold has its picture already.
/// </summary>
public sealed class CarIconMaker
{
    private const int HashLength = 12;

    private readonly Dictionary<string, Task<bool>> _asked = [];
    private Task _last = Task.CompletedTask;

    public static CarIconMaker Current => GameLoop.Current.Part<CarIconMaker>();
    public static string RootPath => Path.Combine(AppData.Folder.Path, "CarThumbnails");

    /// <summary>Of the picture that shows the car as it is; null for a car that looks as it was sold, unless the back end names one.</summary>
    public static string? NameOf(CarStateObject car)
    {
        if (car.State.ThumbnailIconFileName is { Length: > 0 } known) return known;
        var look = Seen(car.State);
        if (look == Seen(AsSold(car.State)) || !IsPlain(car.Id)) return null;
        return $"{car.Id}-{Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(look.ToString())))[..HashLength]}";
    }

    /// <summary>Null when there is no such picture. The name may come from a server: only a plain one leads to a file.</summary>
    public static string? FindFile(string name) => IsPlain(name) && File.Exists(PathOf(name)) ? PathOf(name) : null;

    /// <returns>True when there is a picture now that was not there before.</returns>
    public Task<bool> Make(CarStateObject car)
    {
        if (Device.GraphicsName == "none" || NameOf(car) is not { } name || !IsPlain(name) || FindFile(name) is not null) return Task.FromResult(false);
        if (_asked.TryGetValue(name, out var running)) return running;
        return _asked[name] = MakeNext(_last, name, car.Id, car.State.Balance.AssetName, CarCustomizer.From(car.State));
    }

    private async Task<bool> MakeNext(Task before, string name, string carId, string asset, CarCustomizer look)
    {
        var done = new TaskCompletionSource();
        _last = done.Task;
        try
        {
            await before;
            using var portrait = new CarPortrait();
            var file = await portrait.TakeBesideTheGame(asset, look);
            await Task.Run(() => Save(name, carId, file));
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or OperationCanceledException)
        {
            EngineLog.Warning($"There is no picture of {asset} with its own look: {e.Message}");
            _asked.Remove(name);
            return false;
        }
        finally
        {
            done.SetResult();
        }
    }

    /// <summary>Pictures of looks that the car had before go.</summary>
    private static void Save(string name, string carId, byte[] file)
    {
        Directory.CreateDirectory(RootPath);
        var unfinished = PathOf(name) + ".new";
        File.WriteAllBytes(unfinished, file);
        File.Move(unfinished, PathOf(name), overwrite: true);
        foreach (var other in Directory.GetFiles(RootPath, "*.png"))
        {
            var old = Path.GetFileNameWithoutExtension(other);
            if (old != name && old.StartsWith(carId, StringComparison.Ordinal) && old[carId.Length..] is ['-' or '.', ..]) File.Delete(other);
        }
    }

    /// <summary>Without what a standing car does not show.</summary>
    private static Customize Seen(CarState car) => car.Customization with { SmokeColor = null, UnderglowColor = null };

    private static CarState AsSold(CarState car)
    {
        var sold = new CarState(car.ExternalId, car.IsTokenized, car.Edition);
        sold.Initialize("", Services.Player.Context!.ContextInitializer);
        return sold;
    }

    private static string PathOf(string name) => Path.Combine(RootPath, name + ".png");

    private static bool IsPlain(string name) =>
        name is [not '.', ..] && !name.Contains("..") && name.All(static sign => char.IsAsciiLetterOrDigit(sign) || sign is '-' or '_' or '.');
}
