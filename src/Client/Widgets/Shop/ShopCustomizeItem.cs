using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A row of the customization basket, 380×68: name, price, and a button to remove it.</summary>
public sealed class ShopCustomizeItem : UiComponent
{
    private readonly UIPrice _priceView = new();
    private CustomizationPart _part;
    private Action<CustomizationPart>? _onClick;

    public Button Button { get; } = new() { Role = Style.Tool, Icon = Icon.Trash };
    public Label Label { get; } = new() { Role = Style.MessageText, Fit = TextFit.Shrink };

    public SceneObject Build(RectTransform place) => new("line")
    {
        place, this, new SceneObject("row") { Place.Across(0, 68), new Panel { Role = Style.Row.Normal.Box! } },
        new SceneObject("name") { Place.At(20, 0, 170, 68), Label, new Localized() },
        _priceView.Build(Place.At(190, 0, 114, 68), Style.SmallAmount, Align.MiddleRight),
        new SceneObject("out") { Place.At(318, 6, 56, 56), Button },
    };

    public void SetAction(Action<CustomizationPart> onClick)
    {
        _onClick = onClick;
        Button.SetAction(() => _onClick?.Invoke(_part));
    }

    /// <param name="nameId">Localization key.</param>
    public void Repaint(CustomizationPart part, string nameId, ItemAmount price)
    {
        _part = part;
        Label.Localize(nameId);
        _priceView.Display(price);
    }
}
