using QVX;
using QVX.Presentation;
using QVX.SerializationData.Balance.Impl;
using SkiaSharp;

namespace Pictures;

/// <summary>All parts that the workshop shows as pictures, and how to render each.</summary>
internal static class PartPictureList
{
    public static Dictionary<string, Func<PartPortrait, SKImage>> All()
    {
        var balance = GameContent.LoadAsync().GetAwaiter().GetResult().Get<GameBalance>();
        Dictionary<string, Func<PartPortrait, SKImage>> pictures = [];
        foreach (var finish in Enum.GetValues<PaintFinishType>()) pictures[PartPictures.OfFinish(finish)] = portrait => portrait.TakeFinish(finish);
        foreach (var rim in balance.Rims) pictures[PartPictures.OfRim(rim.Template)] = portrait => portrait.TakeRim(rim.Template);
        foreach (var car in balance.Cars)
            foreach (var (part, variant) in PartPortrait.KitsOf(car))
                pictures[PartPictures.OfKit(car.AssetName, part, variant)] = portrait => portrait.TakeKit(car.AssetName, part, variant);
        return pictures;
    }
}
