using QVX;
using QVX.Presentation;
using QVX.SerializationData.Balance.Impl;
using SkiaSharp;

namespace Pictures;

/// <summary>All parts that the workshop shows as pictures, and how to render each.</summary>
internal static class PartPictureList
{
    public static Dictionary<string, Func<PartPictureRenderer, SKImage>> All()
    {
        var balance = GameContent.LoadAsync().GetAwaiter().GetResult().Get<GameBalance>();
        Dictionary<string, Func<PartPictureRenderer, SKImage>> pictures = [];
        foreach (var finish in Enum.GetValues<PaintFinishType>()) pictures[PartPictures.OfFinish(finish)] = portrait => portrait.RenderFinish(finish);
        foreach (var rim in balance.Rims) pictures[PartPictures.OfRim(rim.Template)] = portrait => portrait.RenderRim(rim.Template);
        foreach (var car in balance.Cars)
            foreach (var (part, variant) in PartPictureRenderer.KitsOf(car))
                pictures[PartPictures.OfKit(car.AssetName, part, variant)] = portrait => portrait.RenderKit(car.AssetName, part, variant);
        return pictures;
    }
}
