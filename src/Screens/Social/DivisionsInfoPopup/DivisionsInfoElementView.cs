using QVX.SerializationData.Balance.Impl.Divisions;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A rank of the ladder, 236×276.</summary>
public sealed class DivisionsInfoElementView : UiComponent
{
    public const float Width = 236, Height = 276;

    private readonly SubdivisionIconView _icon = new();
    private readonly Label _title = new() { Role = Style.TileTitle, Align = Align.Center, Fit = TextFit.Shrink };
    private readonly Image _status = new();
    private readonly SubdivisionScoreView _score = new();

    /// <summary>Replaces the points on all but the current rank: says that the rank is done, or how many points it requires.</summary>
    private readonly Label _note = new() { Role = Style.Detail, Color = Style.SecondText, Align = Align.Center };
    private SubdivisionBalance? _shown;

    public Button Button { get; } = new() { Role = Style.Tile };

    public SceneObject Build(Action<SubdivisionBalance> onClick) => new("rank")
    {
        Place.Size(Width, Height), this, Button.AddClick(() => onClick(_shown!)), _icon.Build(70, 42, 96),
        new SceneObject("status") { Place.At(18, 18, 32, 32, Align.TopRight), _status },
        new SceneObject("title") { Place.Across(164, 44, 12, 12), _title },
        _score.Build(Place.Across(212, 40, 8, 8), Style.SmallAmount, Align.Center),
        new SceneObject("note") { Place.Across(212, 40, 8, 8), _note, new Localized() },
    };

    public void Repaint(DivisionsInfoElementData model, bool isChosen)
    {
        var isCurrent = model is { IsDone: false, IsLocked: false };
        _shown = model.SubdivisionBalance;
        Button.IsChosen = isChosen;
        _icon.Repaint(model.SubdivisionIconModel);
        _icon.Get<UiGroup>()!.Opacity = model.IsLocked ? .55f : 1;
        (_title.Text, _title.OwnColor) = (model.SubdivisionNameModel.Rank, model.IsLocked ? Style.SecondText : Style.Text);
        _status.Enabled = !isCurrent;
        (_status.Sprite, _status.OwnColor) = model.IsDone ? (Icon.Check, Style.Good) : (Icon.Lock, Style.SecondText);
        _score.Object.SetActive(isCurrent);
        _score.Repaint(model.SubdivisionScoreModel);
        _note.Object.SetActive(!isCurrent);
        if (model.IsDone) _note.Localize("lbl_campaign_done");
        else _note.Localize("lbl_divisions_from", Amounts.Format(Math.Max(0, model.SubdivisionBalance.MinPoints)));
    }
}
