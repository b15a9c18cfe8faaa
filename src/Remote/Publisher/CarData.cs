using Newtonsoft.Json;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Orvane;

namespace QVX.NftCars;

/// <summary>Cars among the player's tokens, and their pictures in the store.</summary>
public static class CarData
{
    public const string CarItemClass = "Car";
    public const string CarDealerShop = "Car Dealer";

    /// <summary>The car that a new player begins with.</summary>
    public const string CarDealerFirstCarExternalId = "BrorirToris.D2.2012.Season0";

    public const string BucketName = "quarter-to-midnight-assets";
    public const string UploadUrlFormat = "https://storage.googleapis.com/upload/storage/v1/b/{0}/o?uploadType=media&name={1}";
    public const string DeleteUrlFormat = "https://storage.googleapis.com/storage/v1/b/{0}/o/{1}";
    public const string IconUrlFormat = "https://storage.googleapis.com/{0}/{1}";

    public static bool IsCar(OrvaneItem item) => item.ItemClass == CarItemClass;

    /// <summary>Null for a car of which the marketplace says nothing.</summary>
    public static CarCustomData? GetCarCustomData(OrvaneItem item) =>
        item.CustomData?["chainMetadata"] is { } metadata ? JsonConvert.DeserializeObject<CarCustomData>(metadata.ToString()) : null;

    /// <summary>Pictures are named after their car; what follows tells them apart.</summary>
    public static bool IsImageOf(string carId, string fileName) =>
        carId.Length > 0 && fileName.StartsWith(carId, StringComparison.Ordinal) && fileName[carId.Length..] is ['-' or '.', ..];

    public static string GetUploadImageUrl(string name) => GetUrl(UploadUrlFormat, name);
    public static string GetDeleteImageUrl(string name) => GetUrl(DeleteUrlFormat, name);
    public static string GetImageUrl(string name) => GetUrl(IconUrlFormat, name);

    /// <summary>Names come from the back end, too: none may lead elsewhere.</summary>
    private static string GetUrl(string format, string name) => string.Format(null, format, BucketName, Uri.EscapeDataString(name));
}
