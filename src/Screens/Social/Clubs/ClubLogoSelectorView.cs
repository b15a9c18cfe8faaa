using System.Numerics;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Lists all emblems, replacing the form that asks for one. A press selects an emblem; closing the list changes nothing.</summary>
public sealed class ClubLogoSelectorView : UiComponent
{
    private readonly UIPool<ClubLogoItemView> _items = new();
    private Action<string>? _onSelected;

    private SceneObject _form = null!; // hidden meanwhile
    private Control? _opener;

    public bool IsOpen => Object.ActiveSelf;

    public SceneObject Build(SceneObject form)
    {
        _form = form;
        return new("emblems", active: false)
        {
            this, new Column { Stretches = true, Spacing = 24 },
            PopupFrame.Head("lbl_clubs_emblem", OnCancelSelection),
            new SceneObject("all")
            {
                Place.Size(height: 444), new Grid { CellSize = new Vector2(140, 212), Columns = 6, Spacing = 12, RowSpacing = 16 },
                _items.First(static () => new ClubLogoItemView().Build()),
            },
        };
    }

    public void Open(string selectedLogo, Action<string> onSelected)
    {
        (_onSelected, _opener) = (onSelected, UserInterface.Current.Selected);
        Show(true);
        var emblems = Services.User.GameContext?.GameBalance.ClubIcons.Select(icon => new ClubLogoItemModel(icon.Name, icon.Name == selectedLogo)) ?? [];
        _items.Rebuild(emblems, (item, emblem, _) =>
        {
            item.Repaint(emblem, OnLogoSelected);
            if (emblem.IsSelected) UserInterface.Current.Select(item.Button);
        });
    }

    public void OnCancelSelection()
    {
        _onSelected = null;
        Show(false);
        if (_opener is { IsUsable: true }) UserInterface.Current.Select(_opener); // otherwise, a gamepad would have no focus
    }

    private void OnLogoSelected(string logo)
    {
        var onSelected = _onSelected;
        OnCancelSelection();
        onSelected?.Invoke(logo);
    }

    private void Show(bool isOpen)
    {
        _form.SetActive(!isOpen);
        Object.SetActive(isOpen);
    }
}
