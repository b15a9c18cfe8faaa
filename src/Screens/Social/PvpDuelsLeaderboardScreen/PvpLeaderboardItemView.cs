using System.Globalization;
using QVX.SerializationData.Leaderboard;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The row of a driver on a leaderboard of duels, 84 high.</summary>
public sealed class PvpLeaderboardItemView : UiComponent
{
    private readonly Panel _playerBackground = new();
    private readonly Label _rankText = new() { Role = Style.Rank };
    private readonly PlayerAvatar _playerIcon = new();
    private readonly Label _country = new() { Role = Style.Note, Color = Style.QuietText, HasMarkup = false };
    private SceneObject _timedInfoContainer = null!;
    private readonly Label _timeResultText = new() { Role = Style.Amount, Align = Align.MiddleRight };
    private readonly UIPrice _currencyResult = new();

    public Label PlayerName { get; } = new() { Role = Style.RowTitle, HasMarkup = false, Fit = TextFit.Shrink };
    public UIClass CarClass { get; } = new();
    public Label CarName { get; } = new() { Role = Style.Body, Color = Style.SecondText, Fit = TextFit.Shrink };

    public SceneObject Build(RectTransform place)
    {
        _timedInfoContainer = new("car")
        {
            Place.Size(534), CarClass.Build(4, 25, 34), new SceneObject("name") { Place.At(60, 0, 300, 84), CarName },
            new SceneObject("time") { Place.At(0, 0, 180, 84, Align.TopRight), _timeResultText },
        };
        return new("driver")
        {
            place, this, _playerBackground, new SceneObject("rank") { Place.At(24, 0, 96, 84), _rankText },
            new SceneObject("portrait") { Place.At(124, 14, 56, 56), _playerIcon },
            new SceneObject("columns")
            {
                Place.Fill(left: 200, right: 24), new Row { Stretches = true, Spacing = 10 },
                new SceneObject("name") { Place.Size(246), new LayoutElement { Grows = 1 }, PlayerName }, new SceneObject("country") { Place.Size(90), _country },
                _timedInfoContainer, _currencyResult.Build(Place.Size(300), align: Align.MiddleRight),
            },
        };
    }

    public void Repaint(LeaderboardItem item, LeaderboardType type)
    {
        var (balance, isOwn) = (Services.Balance, item.PlayerId == Services.User.Game.PlayerId);
        _playerBackground.Role = isOwn ? Style.Row.Chosen!.Box! : Style.Row.Normal.Box!;
        (_rankText.Text, _rankText.Color) = (Amounts.Format(item.Rank), isOwn ? Style.Go : SocialPieces.ColorOfPlace(item.Rank));
        _playerIcon.Set(item.PlayerId, item.UserName);
        (PlayerName.Text, _country.Text) = (item.UserName!, item.CountryCode?.ToUpperInvariant() ?? "");

        if (type == LeaderboardType.BestTime) RepaintTime(item, Array.Find(balance.Cars, car => car.Id == item.Car));
        else RepaintCurrency(item, type == LeaderboardType.SoftCoin ? balance.ItemMapping.SoftCurrencyItem : balance.ItemMapping.HardCurrencyItem);
    }

    private void RepaintTime(LeaderboardItem item, SerializationData.Balance.Impl.CarBalance? car)
    {
        UpdateElementsVisibility(isTimeView: true);
        _timeResultText.Text = item.Score.ToString("0.000", CultureInfo.CurrentCulture);
        CarClass.Object.SetActive(car is not null);
        CarName.Text = car is null ? "" : $"{car.Brand.BrandName} {car.CarName}";
        if (car is not null) CarClass.Set(car.CarClass);
    }

    private void RepaintCurrency(LeaderboardItem item, SerializationData.Balance.Impl.Items.Item currency)
    {
        UpdateElementsVisibility(isTimeView: false);
        _currencyResult.DisplayAmount(currency, (decimal)item.Score);
    }

    private void UpdateElementsVisibility(bool isTimeView)
    {
        _timedInfoContainer.SetActive(isTimeView);
        _currencyResult.Object.SetActive(!isTimeView);
    }
}
