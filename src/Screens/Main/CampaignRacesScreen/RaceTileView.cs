using System.Globalization;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A race of a chapter, 210×152.</summary>
public sealed class RaceTileView : UiComponent
{
    public const float Width = 210, Height = 152;

    private readonly Image _mark = new();
    private readonly Label _title = new() { Role = Style.TileName, Fit = TextFit.Shrink };

    private Action<CampaignRaceTileModel>? _onSelect;

    public Button Button { get; } = new() { Role = Style.Tile };

    /// <summary>Shown on the last race of a chapter.</summary>
    public Image Cup { get; } = new() { Sprite = Icon.Trophy, Color = Style.SecondText };
    public Label Distance { get; } = new() { Role = Style.Note };

    public CampaignRaceTileModel? Tile { get; private set; }

    public SceneObject Build() => new("race")
    {
        Place.Size(Width, Height), this, Button, new UILockedTileClickHandler(),
        new SceneObject("mark") { Place.At(20, 20, 36, 36), _mark }, new SceneObject("cup") { Place.At(154, 20, 36, 36), Cup },
        new SceneObject("title") { Place.At(20, 70, 176, 38), _title, new Localized() },
        new SceneObject("distance") { Place.At(20, 106, 176, 28), Distance },
    };

    public void Setup(CampaignRaceTileModel tile, bool selected, Action<CampaignRaceTileModel> onSelect)
    {
        (Tile, _onSelect) = (tile, onSelect);
        Button.SetAction(Press);
        Button.IsChosen = selected;
        _mark.Sprite = tile.Passed ? Icon.Check : tile.Locked ? Icon.Lock : Icon.Flag;
        _mark.OwnColor = tile.Passed ? Style.Good : tile.Locked ? Style.QuietText : Style.Go;
        _title.Localize(tile.Balance.TitleId, tile.Balance.Order.ToString(CultureInfo.InvariantCulture));
        _title.OwnColor = tile.Locked ? Style.QuietText : Style.Text;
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
