using Q2Z.Extensions;
using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Presentation;

/// <summary>Addresses of the pictures of parts.</summary>
public static class PartPictures
{
    public static string OfKit(string carAsset, CarPart part, CustomizationVariant variant) => $"Icons/Kits/{carAsset}/{part.GetGeometryName()}_{variant.ToLetter()}";
    public static string OfRim(string template) => $"Icons/Rims/{template}";

    /// <summary>A painted ball, nearly white, that can be tinted in any colour.</summary>
    public static string OfFinish(PaintFinishType finish) => $"Icons/Finishes/{finish.ToString().ToLowerInvariant()}";
}
