using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Tells the tab when the pointer or the focus comes to a card.</summary>
public sealed class OfferFocus : UiComponent, IPointerHover
{
    private bool _isSelected;

    public required ShopTabView View { get; init; }
    public required ShopItemView Card { get; init; }

    public void OnPointerEnter(PointerEvent e) => View.Focus(Card);
    public void OnPointerExit(PointerEvent e) { }

    protected override void Update()
    {
        var isSelected = Card.BuyButton.IsSelected || Card.InfoButton.IsSelected;
        if (isSelected && !_isSelected) View.Focus(Card);
        _isSelected = isSelected;
    }
}
