using System.Globalization;
using QVX.SerializationData.Leaderboard;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A driver's place on a board of duels, 84 high.</summary>
public sealed class PvpLeaderboardItemView : UiComponent
{
    [Authored] public Panel PlayerBackground { get; private set; } = null!;
    [Authored] public Label RankText { get; private set; } = null!;
    [Authored] public Portrait PlayerIcon { get; private set; } = null!;
    [Authored] public Label PlayerName { get; private set; } = null!;
    [Authored] public Label Country { get; private set; } = null!;
    [Authored] public SceneObject TimedInfoContainer { get; private set; } = null!;
    [Authored] public UIClass CarClass { get; private set; } = null!;
    [Authored] public Label CarName { get; private set; } = null!;
    [Authored] public Label TimeResultText { get; private set; } = null!;
    [Authored] public UIPrice CurrencyResult { get; private set; } = null!;

    public SceneObject Build(RectTransform place)
    {
        (PlayerBackground, PlayerIcon, CarClass, CurrencyResult) = (new(), new(), new(), new());
        (RankText, PlayerName) = (new() { Role = Style.Rank }, new() { Role = Style.RowTitle, HasMarkup = false, Fit = TextFit.Shrink });
        (Country, CarName) = (new() { Role = Style.Note, Color = Style.QuietText, HasMarkup = false },
            new() { Role = Style.Body, Color = Style.SecondText, Fit = TextFit.Shrink });
        TimeResultText = new() { Role = Style.Amount, Align = Align.MiddleRight };
        TimedInfoContainer = new("car")
        {
            Place.Fill(), CarClass.Build(560, 25, 34), new SceneObject("name") { Place.At(616, 0, 300, 84), CarName },
            new SceneObject("time") { Place.At(24, 0, 180, 84, Align.TopRight), TimeResultText },
        };
        return new("driver")
        {
            place, this, PlayerBackground, new SceneObject("rank") { Place.At(24, 0, 96, 84), RankText },
            new SceneObject("portrait") { Place.At(124, 14, 56, 56), PlayerIcon },
            new SceneObject("name") { Place.At(200, 0, 246, 84), PlayerName }, new SceneObject("country") { Place.At(456, 0, 90, 84), Country },
            TimedInfoContainer, CurrencyResult.Build(Place.At(24, 0, 400, 84, Align.TopRight), align: Align.MiddleRight),
        };
    }

    public void Repaint(LeaderboardItem item, LeaderboardType type)
    {
        var (balance, isOwn) = (Services.Player.Context!.GameBalance, item.PlayerId == Services.Player.Context.PlayerId);
        PlayerBackground.Role = isOwn ? Style.Row.Chosen!.Box! : Style.Row.Normal.Box!;
        (RankText.Text, RankText.Color) = (Amounts.Write(item.Rank), isOwn ? Style.Go : SocialPieces.ColorOfPlace(item.Rank));
        PlayerIcon.Set(item.PlayerId, item.UserName);
        (PlayerName.Text, Country.Text) = (item.UserName!, item.CountryCode?.ToUpperInvariant() ?? "");

        if (type == LeaderboardType.BestTime) RepaintTime(item, Array.Find(balance.Cars, car => car.Id == item.Car));
        else RepaintCurrency(item, type == LeaderboardType.SoftCoin ? balance.ItemMapping.SoftCurrencyItem : balance.ItemMapping.HardCurrencyItem);
    }

    private void RepaintTime(LeaderboardItem item, SerializationData.Balance.Impl.CarBalance? car)
    {
        UpdateElementsVisibility(isTimeView: true);
        TimeResultText.Text = item.Score.ToString("0.000", CultureInfo.CurrentCulture);
        CarClass.Object.SetActive(car is not null);
        CarName.Text = car is null ? "" : $"{car.Brand.BrandName} {car.CarName}";
        if (car is not null) CarClass.Set(car.CarClass);
    }

    private void RepaintCurrency(LeaderboardItem item, SerializationData.Balance.Impl.Items.Item currency)
    {
        UpdateElementsVisibility(isTimeView: false);
        CurrencyResult.DisplayAmount(currency, (decimal)item.Score);
    }

    private void UpdateElementsVisibility(bool isTimeView)
    {
        TimedInfoContainer.SetActive(isTimeView);
        CurrencyResult.Object.SetActive(!isTimeView);
    }
}
