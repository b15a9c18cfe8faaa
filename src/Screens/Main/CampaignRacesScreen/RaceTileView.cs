using System.Globalization;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A race of a chapter, 210×152.</summary>
public sealed class RaceTileView : UiComponent
{
    public const float Width = 210, Height = 152;

    private Action<CampaignRaceTileModel>? _onSelect;

    [Authored] public Button Button { get; private set; } = null!;
    [Authored] public Image Mark { get; private set; } = null!;

    /// <summary>On the race that ends the chapter.</summary>
    [Authored] public Image Cup { get; private set; } = null!;
    [Authored] public Label Title { get; private set; } = null!;
    [Authored] public Label Distance { get; private set; } = null!;

    public CampaignRaceTileModel? Tile { get; private set; }

    public SceneObject Build()
    {
        (Button, Mark, Cup) = (new() { Role = Style.Tile }, new(), new() { Sprite = Icon.Trophy, Color = Style.SecondText });
        (Title, Distance) = (new() { Role = Style.TileName, Fit = TextFit.Shrink }, new() { Role = Style.Note });
        return new("race")
        {
            Place.Size(Width, Height), this, Button, new UILockedTileClickHandler(),
            new SceneObject("mark") { Place.At(20, 20, 36, 36), Mark }, new SceneObject("cup") { Place.At(154, 20, 36, 36), Cup },
            new SceneObject("title") { Place.At(20, 70, 176, 38), Title, new Localized() },
            new SceneObject("distance") { Place.At(20, 106, 176, 28), Distance },
        };
    }

    public void Setup(CampaignRaceTileModel tile, bool selected, Action<CampaignRaceTileModel> onSelect)
    {
        (Tile, _onSelect) = (tile, onSelect);
        Button.SetAction(Press);
        Button.IsChosen = selected;
        Mark.Sprite = tile.Passed ? Icon.Check : tile.Locked ? Icon.Lock : Icon.Flag;
        Mark.OwnColor = tile.Passed ? Style.Good : tile.Locked ? Style.QuietText : Style.Go;
        Title.Localize(tile.Balance.TitleId, tile.Balance.Order.ToString(CultureInfo.InvariantCulture));
        Title.OwnColor = tile.Locked ? Style.QuietText : Style.Text;
        Distance.Text = DistanceToTextSo.Default.ConvertDistanceToText(tile.Balance.RaceTrack.Distance);
        Distance.OwnColor = tile.Locked ? Style.QuietText : Style.SecondText;
    }

    public void Select() => _onSelect?.Invoke(Tile!);

    private void Press()
    {
        UIClickHelper.NotifyTileClicked(Object, Tile!.Locked);
        Select();
    }
}
