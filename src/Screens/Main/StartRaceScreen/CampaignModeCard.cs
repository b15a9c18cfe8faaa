using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The card of the campaign with its next race, 888×392. The whole card is one button; the lime box only looks like one.</summary>
public sealed class CampaignModeCard : UiComponent
{
    private static readonly TextStyle TitleText = new(60, 850, 75, .005f, Capitals: true);

    private readonly Label _title = new() { Role = TitleText, Fit = TextFit.Shrink };
    private readonly Label _nextRace = new() { Role = Style.Detail, Color = Style.Text };
    private readonly Label _action = new() { Role = Style.Action, Color = Style.Ink, Fit = TextFit.Shrink };

    public Button Button { get; } = new() { Role = Style.Tile };
    public RawImage Picture { get; } = new();
    public UIClass CarClass { get; } = new();

    public SceneObject Build(RectTransform place) => new("campaign")
    {
        place, this, Button,
        new SceneObject("picture") { Place.Fill(2, 2, 2, 2), new Mask { Radius = 10 }, new SceneObject("street") { Place.At(-46, -98, 976, 488), Picture } },
        new SceneObject("night") { Place.Fill(2, 160, 2, 2), new Gradient { IsUpright = true, First = Style.Night.WithAlpha(0), Second = Style.Night.WithAlpha(.85f), Radius = 10 } },
        CarClass.Build(28, 28, 52),
        new SceneObject("title") { Place.At(28, 274, 504, 68), _title, new Localized() },
        new SceneObject("next") { Place.At(28, 342, 504, 32), _nextRace },
        new SceneObject("go")
        {
            Place.At(548, 276, 304, 88), new Panel { Role = Style.Primary.Normal.Box!, CatchesPointer = false }, new Row { Align = Align.Center, Padding = new(20, 0, 20, 0), Spacing = 16 },
            new SceneObject("word") { _action, new Localized() }, new SceneObject("arrow") { Place.Size(32, 32), new Image { Sprite = Icon.Forward, Color = Style.Ink } },
        },
    };

    public void Setup(RaceModeModel model, Action<RaceModeBalance> onClick)
    {
        Button.SetAction(() => onClick(model.Balance!));
        _title.Localize(model.Title);
        var player = Services.User.Game;
        if (player.GameBalance.GetLatestUnlockedCampaignRace(player.PlayerState.CampaignProgress) is not { } next) return;
        var chapter = next.CampaignChapter;
        var races = player.GameBalance.CampaignRaces.Count(race => race.CampaignChapter == chapter);
        CarClass.Set(chapter.CampaignClass.AllowedCarClass);
        var passed = player.PlayerState.CampaignProgress.LatestPassedRace;
        var isDone = passed == new CampaignRace(next);
        _nextRace.Text = isDone ? "lbl_campaign_done".Localize() : "lbl_campaign_next".Localize(chapter.TitleId.Localize(), next.Order, races);
        _action.Localize(isDone ? "lbl_quick_again" : passed.RaceOrder == 0 ? "lbl_campaign_begin_btn" : "lbl_go_on_btn");
        Picture.LoadFromAssetRef(chapter.FullImage).Forget();
    }
}
