using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>An emblem to choose, 140×212.</summary>
public sealed class ClubLogoItemView : UiComponent
{
    private readonly UIClubIcon _logoImage = new();

    public Button Button { get; } = new() { Role = Style.Tile };

    public SceneObject Build() => new("emblem") { this, Button, _logoImage.Build(Place.Middle(132, 132)) };

    public void Repaint(ClubLogoItemModel model, Action<string> onSelect)
    {
        _logoImage.SetIcon(model.Name);
        Button.IsChosen = model.IsSelected;
        Button.SetAction(() => onSelect(model.Name));
    }
}
