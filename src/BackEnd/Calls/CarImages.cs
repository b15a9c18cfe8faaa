/*
 * Keeps one picture per car in the back end's file store and answers the calls that store, remove
 * and look it up. A stored file is the name in ASCII, a line feed and then the bytes of the image.
 * StoreCarImageHandler checks the name and the content before CarImages writes them, and
 * GetAvailableCarIconsHandler reads back the name alone.
 */
using System.Text;
using QVX.Cloud.Shared.Remote.Calls;
using QVX.NftCars;
using Server.Remote.Calls;

namespace QVX.BackEnd;

/// <summary>Stores the latest picture of each car. The first line of the file is the picture's name.</summary>
internal static class CarImages
{
    public const int MaxName = 128;

    /// <summary>
    /// The name must not contain a line feed, as FindName takes the first one as its end. Line
    /// feeds in the image do no harm because they come later. Writing replaces the car's earlier
    /// picture.
    /// </summary>
    public static void Write(BackEndCore core, string carId, string name, ReadOnlySpan<byte> image) =>
        core.Setup.Files.Write(FileOf(carId), [.. Encoding.ASCII.GetBytes(name), (byte)'\n', .. image]);

    /// <summary>
    /// An empty file means that there is no picture; FindName checks the length for this reason.
    /// </summary>
    public static void Delete(BackEndCore core, string carId) => core.Setup.Files.Write(FileOf(carId), []);

    /// <summary>Returns the name of a car's picture; null when there is none.</summary>
    public static string? FindName(BackEndCore core, string carId) =>
        core.Setup.Files.Read(FileOf(carId)) is { Length: > 0 } file ? Encoding.ASCII.GetString(file, 0, Array.IndexOf(file, (byte)'\n')) : null;

    private static string FileOf(string carId) => $"car-{carId}.image";
}

/// <summary>Returns no key: the back end stores the pictures itself, and knows the caller.</summary>
internal sealed class GetGcpAccessTokenHandler : ICallHandler<AnonymousRequest, GetGcpAccessTokenCall, GetGcpAccessTokenCallResult>
{
    public GetGcpAccessTokenCallResult Handle(AnonymousRequest request, GetGcpAccessTokenCall call) => new() { GcpAccessToken = "" };
}

internal sealed class StoreCarImageHandler : ICallHandler<PlayerRequest, StoreCarImageCall, EmptyCallResult>
{
    private static ReadOnlySpan<byte> Png => [0x89, (byte)'P', (byte)'N', (byte)'G', 0x0D, 0x0A, 0x1A, 0x0A];

    public EmptyCallResult Handle(PlayerRequest request, StoreCarImageCall call)
    {
        // A name has to pass three tests: its length, its characters and that it fits one of the
        // player's own cars. The permitted characters exclude the line feed that ends the name in
        // the file.
        var name = call.FileName ?? "";
        if (name.Length > CarImages.MaxName || !name.All(static sign => char.IsAsciiLetterOrDigit(sign) || sign is '-' or '_' or '.')
            || request.Game.Cars.Find(car => CarData.IsImageOf(car.Id, name)) is not { } car)
            throw new RefusedException("The file name does not belong to a car of this player.");

        if (call.Image is null)
        {
            // A call without an image removes the picture, but only if the stored one still has
            // this name. A late request to remove an older picture thus leaves a newer one in
            // place.
            if (CarImages.FindName(request.Core, car.Id) == name) CarImages.Delete(request.Core, car.Id);
            return new();
        }
        if (!call.Image.AsSpan().StartsWith(Png)) throw new RefusedException("The picture is not a PNG file.");
        CarImages.Write(request.Core, car.Id, name, call.Image);
        return new();
    }
}

internal sealed class GetAvailableCarIconsHandler : ICallHandler<AnonymousRequest, GetAvailableCarIconsCall, GetAvailableCarIconsCallResult>
{
    /// <summary>
    /// The id becomes part of a file name, so only text that parses as a GUID gets that far. The
    /// list holds at most one name, without its extension: "a.png" is returned as "a".
    /// </summary>
    public GetAvailableCarIconsCallResult Handle(AnonymousRequest request, GetAvailableCarIconsCall call) => new()
    {
        FileNames = Guid.TryParse(call.CarObjectId, out _) && CarImages.FindName(request.Core, call.CarObjectId) is { } name
            ? [Path.GetFileNameWithoutExtension(name)]
            : [],
    };
}
