using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A rank of the ladder, 236×276.</summary>
public sealed class DivisionsInfoElementView : UiComponent
{
    public const float Width = 236, Height = 276;

    [Authored] public Button Button { get; private set; } = null!;
    [Authored] public SubdivisionIconView Icon { get; private set; } = null!;
    [Authored] public Label Title { get; private set; } = null!;
    [Authored] public Image Status { get; private set; } = null!;
    [Authored] public SubdivisionScoreView Score { get; private set; } = null!;

    /// <summary>In the place of the points: done, or from how many points on.</summary>
    [Authored] public Label Note { get; private set; } = null!;

    public SceneObject Build()
    {
        (Button, Icon, Status, Score) = (new() { Role = Style.Tile }, new(), new(), new());
        (Title, Note) = (new() { Role = Style.TileTitle, Align = Align.Center, Fit = TextFit.Shrink }, new() { Role = Style.Detail, Color = Style.SecondText, Align = Align.Center });
        return new("rank")
        {
            Place.Size(Width, Height), this, Button, Icon.Build(70, 42, 96),
            new SceneObject("status") { Place.At(18, 18, 32, 32, Align.TopRight), Status },
            new SceneObject("title") { Place.Across(164, 44, 12, 12), Title },
            Score.Build(Place.Across(212, 40, 8, 8), Style.SmallAmount, Align.Center),
            new SceneObject("note") { Place.Across(212, 40, 8, 8), Note, new Localized() },
        };
    }

    public void Repaint(DivisionsInfoElementData model, bool isChosen)
    {
        var isCurrent = model is { IsDone: false, IsLocked: false };
        Button.IsChosen = isChosen;
        Icon.Repaint(model.SubdivisionIconModel);
        Icon.Get<UiGroup>()!.Opacity = model.IsLocked ? .55f : 1;
        (Title.Text, Title.OwnColor) = (model.SubdivisionNameModel.Rank, model.IsLocked ? Style.SecondText : Style.Text);
        Status.Enabled = !isCurrent;
        (Status.Sprite, Status.OwnColor) = model.IsDone ? (Vantra.Ui.Icon.Check, Style.Good) : (Vantra.Ui.Icon.Lock, Style.SecondText);
        Score.Object.SetActive(isCurrent);
        Score.Repaint(model.SubdivisionScoreModel);
        Note.Object.SetActive(!isCurrent);
        if (model.IsDone) Note.Localize("lbl_campaign_done");
        else Note.Localize("lbl_divisions_from", Amounts.Write(Math.Max(0, model.SubdivisionBalance.MinPoints)));
    }
}
