using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The emblem of a club that is being founded or edited, 260×324, with the button that changes it.</summary>
public sealed class ClubEmblemView : UiComponent
{
    public UIClubIcon Emblem { get; } = new();

    public SceneObject Build(Action onChange) => new("emblem")
    {
        Place.At(0, 0, 260, 324), this, new Panel { Role = SocialPieces.FactBox },
        Emblem.Build(Place.At(0, 20, 188, 188, Align.TopCenter)),
        new SceneObject("change") { Place.At(26, 240, 208, 56), new Button().AddClick(onChange), new Localized("lbl_change_btn") },
    };
}
