using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Ref;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A car maker's name and, where there is room, its logo.</summary>
public sealed class UIBrand : UiComponent
{
    public Label? BrandTitle { get; set; }
    public Image? BrandIcon { get; set; }

    /// <summary>Builds the name without the logo.</summary>
    public SceneObject Build(RectTransform place, TextStyle? role = null)
    {
        BrandTitle = new() { Role = role ?? Style.Caption, Color = Style.SecondText };
        return new("brand") { place, this, BrandTitle };
    }

    public void Set(CarBalance car) => Set(car.Brand.BrandName, car.Brand.BrandIcon);

    public void Set(string brandName, BaseVantraAssetRef? brandIcon)
    {
        if (BrandTitle.Exists()) BrandTitle.Text = brandName;
        BrandIcon.LoadFromAssetRef(brandIcon);
    }
}
