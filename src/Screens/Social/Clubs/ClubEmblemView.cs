using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The emblem of a club that is being founded or edited, 260×324, with the key that changes it.</summary>
public sealed class ClubEmblemView : UiComponent
{
    [Authored] public UIClubIcon Emblem { get; private set; } = null!;
    [Authored] public Button Change { get; private set; } = null!;

    public SceneObject Build()
    {
        (Emblem, Change) = (new(), new());
        return new("emblem")
        {
            Place.At(0, 0, 260, 324), this, new Panel { Role = SocialPieces.FactBox },
            Emblem.Build(Place.At(0, 20, 188, 188, Align.TopCenter)),
            new SceneObject("change") { Place.At(26, 240, 208, 56), Change, new Localized("lbl_change_btn") },
        };
    }
}
