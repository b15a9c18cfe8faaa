/*
 * Builds one row of the workshop list and fills it from a piece. Build must run before Repaint,
 * because the parts are null until it creates them.
 */
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A workshop to choose, 84 high.</summary>
public sealed class WorkshopChoiceView : UiComponent
{
    [Authored] public Button Button { get; private set; } = null!;
    [Authored] public Image Icon { get; private set; } = null!;
    [Authored] public Label Title { get; private set; } = null!;
    [Authored] public Marks Rarity { get; private set; } = null!;

    public SceneObject Build()
    {
        (Button, Icon, Title, Rarity) = (new() { Role = Style.Row }, new() { Sprite = Vantra.Ui.Icon.Workshop },
            new() { Role = Style.RowTitle, Fit = TextFit.Shrink }, new());
        // The title begins at 88, clear of the icon, which ends at 24 + 40 = 64.
        return new("workshop")
        {
            Place.Size(height: 84), this, Button, new SceneObject("icon") { Place.At(24, 0, 40, 40, Align.MiddleLeft), Icon },
            new SceneObject("title") { Place.Fill(88, 0, 170), Title, new Localized() }, new SceneObject("rarity") { Place.At(28, 0, 120, 8, Align.MiddleRight), Rarity },
        };
    }

    public void Repaint(ClubWorkshopPiece workshop, Action<string> onChosen)
    {
        // The action carries this workshop's id, so whoever handles the choice need not look up
        // the row.
        Button.SetAction(() => onChosen(workshop.NftId));
        Title.Localize(workshop.Title);
        (Rarity.Lit, Rarity.Color, Icon.Color) = (workshop.Marks, Ladders.Rarity(workshop.Marks), Ladders.Rarity(workshop.Marks));
    }
}
