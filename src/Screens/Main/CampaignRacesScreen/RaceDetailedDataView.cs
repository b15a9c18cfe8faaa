using System.Globalization;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using SerializationData.Balance.Impl.Campaign;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The details of a race: its rival, distance and reward, and the button that starts it. 436 wide and at least 872 high.</summary>
public sealed class RaceDetailedDataView : UiComponent
{
    private readonly Label _title = new() { Role = Style.Title, Fit = TextFit.Shrink };
    private readonly SceneObject _won = new("won", active: false)
    {
        Place.At(28, 38, 160, 32, Align.TopRight), new Row { Align = Align.MiddleRight },
        new SceneObject("tag") { Place.Size(height: 32), new Badge { Color = Style.Good }, new Localized("lbl_campaign_race_won") },
    };
    private readonly Label _rivalName = new() { Role = Style.CardName, Fit = TextFit.Shrink };
    private readonly Label _rewardsCaption = new() { Role = Style.RowTitle, Color = Style.SecondText, Fit = TextFit.Shrink };

    public UICar Rival { get; private set; } = null!;
    public Label CarName { get; } = new() { Role = Style.Note, Color = Style.SecondText, Fit = TextFit.Shrink };
    public Label Description { get; } = new() { Role = Style.Body, Color = Style.SecondText, Wraps = true, Align = Align.TopLeft, Fit = TextFit.Shrink };
    public Label Distance { get; } = new() { Role = Style.SmallAmount, Align = Align.MiddleRight };
    public Label RecommendedRank { get; } = new() { Role = Style.SmallAmount, Align = Align.MiddleRight };
    public RewardLine Rewards { get; } = new();
    public Button Race { get; } = new() { Role = Style.Primary };

    public SceneObject Build(RectTransform place)
    {
        RawImage picture = new();
        UIClass carClass = new();
        Rival = new() { CarIcon = picture, CarClass = carClass };
        return new("details")
        {
            place, this, new Panel(), Rival,
            new SceneObject("picture") { Place.At(8, 72, 420, 202), picture },
            new SceneObject("title") { Place.At(28, 24, 280, 56), _title, new Localized() }, _won,
            new SceneObject("rival") { Place.At(28, 276, 300, 24), new Label { Role = Style.Caption, Color = Style.Rival }, new Localized("lbl_racescr_opponent") },
            new SceneObject("name") { Place.At(28, 298, 320, 44), _rivalName }, carClass.Build(360, 304, 44),
            new SceneObject("car") { Place.At(28, 340, 320, 26), CarName },
            new SceneObject("description") { Place.At(28, 380, 380, 132), Description, new Localized() },
            new SceneObject("rule") { Place.At(28, 520, 380, 1.5f), new Image { Color = Style.Track } },
            Line(538, Icon.Flag, "lbl_campaign_length", Distance), Line(590, Icon.Upgrade, "lbl_campaign_good_from", RecommendedRank),
            new SceneObject("gain")
            {
                Place.At(28, 160, 380, 56, Align.BottomLeft), new SceneObject("caption") { Place.Fill(right: 170), _rewardsCaption, new Localized() },
                Rewards.Build(Place.Fill(150), Style.Amount, spacing: 20, Align.MiddleRight),
            },
            new SceneObject("race") { Place.At(38, 28, 360, 100, Align.BottomLeft), Race, new Localized() },
        };
    }

    public void Init(CampaignRaceTileModel tile, Action<CampaignRaceBalance> onStartRace)
    {
        var race = tile.Balance;
        Race.SetAction(() => onStartRace(race));
        Race.Icon = tile.Passed ? Icon.Repeat : Icon.Flag;
        Race.Localize(tile.Passed ? "lbl_quick_again" : "lbl_quick_race");
        _won.SetActive(tile.Passed);
        _title.Localize(race.TitleId, race.Order.ToString(CultureInfo.InvariantCulture));
        ShowRival(race);
        Description.Localize(race.Description);
        Distance.Text = DistanceToTextSo.Default.ConvertDistanceToText(race.RaceTrack.Distance);
        RecommendedRank.Text = Amounts.Format(race.RecommendedRank);
        RecommendedRank.OwnColor = IsCarBelow(race.RecommendedRank) ? Style.Wait : Style.Text;
        _rewardsCaption.Localize(tile.Passed ? "lbl_campaign_reward_again" : "lbl_campaign_reward");
        Rewards.Show(tile.Passed ? race.RecurringReward : race.FirstTimeReward);
    }

    private void ShowRival(CampaignRaceBalance race)
    {
        var (car, rival) = (race.Opponent.Car, CampaignRival.Of(race));
        if (rival is null) Rival.Set(car.Id, car, isNft: false, rating: 0);
        else Rival.Set($"{race.Name}-{car.AssetName}", car, () => rival.GetCarLook(car.AssetName));
        CarName.Text = $"{car.Brand.BrandName} {car.CarName}";
        _rivalName.Text = rival?.Name ?? car.CarName;
    }

    private static bool IsCarBelow(int rank) => Services.User.CurrentCar is { } car && CarCalculation.GetUpgradeRating(car.Id) < rank;

    private static SceneObject Line(float y, Icon icon, string key, Label value) => new(key)
    {
        Place.At(28, y, 380, 44), new SceneObject("icon") { Place.At(0, 8, 28, 28), new Image { Sprite = icon, Color = Style.SecondText } },
        new SceneObject("caption") { Place.Fill(44, right: 120), new Label { Role = Style.RowTitle, Color = Style.SecondText, Fit = TextFit.Shrink }, new Localized(key) },
        new SceneObject("value") { Place.Fill(200), value },
    };
}
