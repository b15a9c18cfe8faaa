using Newtonsoft.Json;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Orvane;

namespace QVX.NftCars;

/// <summary>Identifies cars among tokens, and locates their pictures in the cloud's storage.</summary>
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

    /// <summary>Returns the marketplace's data of a car; null if it has none.</summary>
    public static CarCustomData? GetCarCustomData(OrvaneItem item) =>
        item.CustomData?["chainMetadata"] is { } metadata ? JsonConvert.DeserializeObject<CarCustomData>(metadata.ToString()) : null;

    /// <summary>Whether a picture shows a car. Its name begins with the car's id; the rest distinguishes the car's pictures.</summary>
    public static bool IsImageOf(string carId, string fileName) =>
        carId.Length > 0 && fileName.StartsWith(carId, StringComparison.Ordinal) && fileName[carId.Length..] is ['-' or '.', ..];

    public static string GetUploadImageUrl(string name) => GetUrl(UploadUrlFormat, name);
    public static string GetDeleteImageUrl(string name) => GetUrl(DeleteUrlFormat, name);
    public static string GetImageUrl(string name) => GetUrl(IconUrlFormat, name);

    /// <summary>Builds a picture's URL. The name is escaped, so that none from the back end can lead elsewhere.</summary>
    private static string GetUrl(string format, string name) => string.Format(null, format, BucketName, Uri.EscapeDataString(name));
}
