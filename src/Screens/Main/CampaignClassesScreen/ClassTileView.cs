using SerializationData.Balance.Impl.Campaign;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A class of the campaign, 344×720, on the picture of one of its cars. The whole tile is one button.</summary>
public class ClassTileView : UiComponent
{
    public const float Width = 344, Height = 720;

    private readonly Label _title = new() { Role = Style.MenuEntry with { Size = 56, Capitals = false }, Fit = TextFit.Shrink };
    private readonly SceneObject _night = new("night", active: false)
    {
        Place.Fill(2, 2, 2, 2), new Panel { Role = BoxStyle.Flat(Style.Night.WithAlpha(.62f)) with { Radius = 10 }, CatchesPointer = false },
    };
    private readonly SceneObject _lock = new("lock", active: false) { Place.At(256, 26, 64, 64), new LockDisc { Size = 64, Radius = 32 } };

    public Button Button { get; } = new() { Role = Style.Tile };
    public RawImage Icon { get; } = new() { Radius = 10 };
    public UIClass Badge { get; } = new();

    /// <summary>The player's progress, or what they still need.</summary>
    public Label Line { get; } = new() { Role = Style.Detail, Wraps = true, Align = Align.TopLeft };

    /// <summary>Only looks like a button: clicks go to the tile.</summary>
    public Button Go { get; } = new() { Role = Style.Primary, CatchesPointer = false, EndIcon = Vantra.Ui.Icon.Forward };

    public SceneObject Build() => new("class")
    {
        Place.Size(Width, Height), this, Button, new UILockedTileClickHandler(),
        new SceneObject("picture") { Place.Fill(2, 2, 2, 2), Icon },
        new SceneObject("ground") { Place.Fill(2, 380, 2, 2), new Gradient { IsUpright = true, First = Style.Night.WithAlpha(0), Second = Style.Night.WithAlpha(.94f), Radius = 10 } },
        _night, Badge.Build(24, 24, 72), _lock,
        new SceneObject("title") { Place.At(28, 486, 288, 64), _title, new Localized() },
        new SceneObject("line") { Place.At(28, 556, 288, 56), Line, new Localized() },
        new SceneObject("go") { Place.At(34, 612, 276, 80), Go, new Localized() },
    };

    public void Setup(CampaignClassTileModel tile, string? nameOfClassBefore)
    {
        var isLocked = tile.Locked || tile.NotAvailable;
        var isDriven = CampaignClassesScreenPresenter.IsDriven(tile.Balance.AllowedCarClass);
        var isDone = tile.RacesWon == tile.RacesCount;
        Paint(tile.Balance, isLocked, canGo: !isLocked && isDriven && !isDone);
        Go.Localize(tile.RacesWon == 0 ? "lbl_campaign_begin_btn" : "lbl_go_on_btn");

        if (tile.NotAvailable) Line.Localize("lbl_coming_soon");
        else if (isLocked) Line.Localize("lbl_campaign_class_first", nameOfClassBefore);
        else if (!isDriven) Line.Localize("lbl_choosecartoplay", tile.Balance.AllowedCarClass.TitleId);
        else if (isDone) Line.Localize("lbl_campaign_again");
        else Line.Localize("lbl_campaign_progress", tile.RacesWon + 1, tile.RacesCount);
    }

    /// <summary>Repaints everything except the line.</summary>
    /// <param name="canGo">Whether to show the button that leads on.</param>
    public void Paint(CampaignClassBalance campaign, bool isLocked, bool canGo)
    {
        _night.SetActive(isLocked);
        _lock.SetActive(isLocked);
        Go.Object.SetActive(canGo);
        Icon.LoadFromAssetRef(campaign.Icon).Forget();
        Badge.Set(campaign.AllowedCarClass);
        _title.Localize(campaign.TitleId);
        _title.OwnColor = Line.OwnColor = isLocked ? Style.SecondText : Style.Text;
    }
}
