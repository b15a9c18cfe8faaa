using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>An emblem to choose, 140×212.</summary>
public sealed class ClubLogoItemView : UiComponent
{
    [Authored] public UIClubIcon LogoImage { get; private set; } = null!;
    [Authored] public Button Button { get; private set; } = null!;

    public SceneObject Build()
    {
        (LogoImage, Button) = (new(), new() { Role = Style.Tile });
        return new("emblem") { this, Button, LogoImage.Build(Place.Middle(132, 132)) };
    }

    public void Repaint(ClubLogoItemModel model, Action<string> onSelect)
    {
        LogoImage.SetIcon(model.Name);
        Button.IsChosen = model.IsSelected;
        Button.SetAction(() => onSelect(model.Name));
    }
}
