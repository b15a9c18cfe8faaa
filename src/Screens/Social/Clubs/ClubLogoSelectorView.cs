using System.Numerics;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>All emblems, in the place of the form that asks for one. A press takes it; leaving changes nothing.</summary>
public sealed class ClubLogoSelectorView : UiComponent
{
    private readonly UIPool<ClubLogoItemView> _items = new();
    private Action<string>? _onSelected;

    /// <summary>Hidden meanwhile.</summary>
    [Authored] public SceneObject Form { get; private set; } = null!;
    [Authored] public ClubLogoItemView Item { get; private set; } = null!;
    [Authored] public Button Cancel { get; private set; } = null!;

    public bool IsOpen => Object.ActiveSelf;

    public SceneObject Build(SceneObject form)
    {
        (Form, Item, Cancel) = (form, new(), new());
        return new("emblems", active: false)
        {
            this, new Column { Stretches = true, Spacing = 24 },
            PopupFrame.Head(new(), Cancel),
            new SceneObject("all") { Place.Size(height: 444), new Grid { CellSize = new Vector2(140, 212), Columns = 6, Spacing = 12, RowSpacing = 16 }, Item.Build() },
        };
    }

    public void Open(string selectedLogo, Action<string> onSelected)
    {
        _onSelected = onSelected;
        Show(true);
        var emblems = Services.Player.Context?.GameBalance.ClubIcons.Select(icon => new ClubLogoItemModel(icon.Name, icon.Name == selectedLogo)) ?? [];
        _items.Rebuild(emblems, Item, (item, emblem, _) =>
        {
            item.Repaint(emblem, OnLogoSelected);
            if (emblem.IsSelected) GameLoop.Current.Part<Interface>().Select(item.Button);
        });
    }

    public void OnCancelSelection()
    {
        _onSelected = null;
        Show(false);
    }

    protected override void OnWake()
    {
        Object.Find("head/title")!.Get<Localized>()!.Set("lbl_clubs_emblem");
        Cancel.SetAction(OnCancelSelection);
    }

    private void OnLogoSelected(string logo)
    {
        var onSelected = _onSelected;
        OnCancelSelection();
        onSelected?.Invoke(logo);
    }

    private void Show(bool isOpen)
    {
        Form.SetActive(!isOpen);
        Object.SetActive(isOpen);
    }
}
