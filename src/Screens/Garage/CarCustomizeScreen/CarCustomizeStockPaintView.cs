using QVX.Presentation;
using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows the stock colours of a car.</summary>
public sealed class CarCustomizeStockPaintView : UiComponent
{
    /// <summary>The part of the painted ball that fills a tile, without the background at its corners.</summary>
    private static readonly Area Paint = new(.09f, .08f, .82f, .84f);

    private readonly UIPool<ImageCustomizeItem> _poolItems = new();

    public SceneObject Build() => new("stock paint") { Place.Fill(), this, CustomizeStrip.High(_poolItems.First(static () => new ImageCustomizeItem().Build(Place.Size(177, 168)))) };

    public void Repaint(CarCustomizeScreenModel model, CarCustomizeScreenPresenter presenter) =>
        CustomizeStrip.Rebuild(_poolItems, model.CustomizePart == CarCustomizePart.StockPaint ? model.StockColors : [], (tile, variant) =>
        {
            tile.Button.SetAction(() => presenter.OnSelectStockColor(variant));
            tile.Picture.LoadFromResources(PartPictures.OfFinish(PaintFinishType.NORMAL)).Forget();
            tile.Picture.Window = Paint;
            tile.Picture.OwnColor = model.GetStockColor(variant);
            tile.Repaint("", model.GetPartPrice(CustomizationPart.Colors, $"{variant}"), !model.HasCustomPaint && variant == model.CurrentStockColor);
        });
}
