using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A tab that opens a shop, or more tabs.</summary>
public sealed class UIShopTab : UiComponent
{
    private bool _previousToggleValue;
    private ShopScreenPresenter _presenter = null!;

    public required Toggle Toggle { get; init; }

    /// <summary>Null for a tab that only opens others.</summary>
    public ShopTabView? ShopTabView { get; init; }
    public UIShopTabGroup? ChildTabGroup { get; init; }

    public void Init(ShopScreenPresenter presenter, bool parentTabGroupIsOn)
    {
        _presenter = presenter;
        Toggle.Changed += OnToggleValueChanged;
        _previousToggleValue = Toggle.IsOn;
        var isOn = parentTabGroupIsOn && Toggle.IsOn;
        if (ChildTabGroup.Exists()) ChildTabGroup.Init(presenter, isOn);
        if (isOn) Activate();
    }

    public void Activate()
    {
        if (!Toggle.IsOn) return;
        if (ChildTabGroup.Exists()) ChildTabGroup.TryActivate();
        else _presenter.ShopTabClicked(this);
    }

    public void SetToggleValue(bool isOn) => Toggle.IsOn = isOn;

    private void OnToggleValueChanged(bool isOn)
    {
        if (isOn && !_previousToggleValue) Activate();
        _previousToggleValue = Toggle.IsOn;
    }
}
