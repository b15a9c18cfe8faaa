using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Balance.Impl;
using QVX.UI;
using Vantra;

namespace QVX.Tests;

[Collection(nameof(StartTests))]
public sealed class RateUsTests
{
    private static readonly DateTime Now = new(2030, 5, 20, 12, 0, 0, DateTimeKind.Utc);
    private static readonly RateUsSettingsBalance Rules = new() { RetryIntervalDays = 2, MaxRetryCount = 3 };

    [Theory]
    [InlineData(0, 0, false, false, false)]
    [InlineData(0, 0, true, false, true)]
    [InlineData(1, 47, true, false, false)]
    [InlineData(1, 48, false, false, true)]
    [InlineData(3, 999, true, false, false)]
    [InlineData(0, 0, true, true, false)]
    public void ThePlayerIsAskedFromTimeToTimeUntilTheyHaveRatedTheGame(int asked, int hoursSince, bool isPassed, bool rated, bool isDue) =>
        Assert.Equal(isDue, RateUsService.IsDue(new() { ShowCount = asked, LastTimeShow = Now.AddHours(-hoursSince).ToFileTimeUtc(), Rated = rated }, Rules, isPassed, Now));

    [Fact]
    public void TheHomeScreenAsksForARatingAndNeverAgainAfterwards()
    {
        using var game = StartedGame.AtTitlePage("kettra_boxen");
        game.Stage.Finish(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(5, 4, 5) }));
        game.Stage.Finish(Services.User.Execute(new PlayerFinishTutorialCommand(MainScreenPresenter.OfferKey))); // the player has already seen the first offer
        Services.Set(new GameUrlData { AndroidRateUsUrl = "https://game.example/rate" });
        RateUsService.Begin();

        game.Stage.Finish(Services.Navigator.CleanAndGoToGarage());
        game.Stage.Until(() => Screens.CurrentScreen is RateUsPopup { IsActive: true });
        RateUsPopup.Screen.OnRate();
        game.Stage.Until(() => Screens.CurrentScreen is MainScreen);
        game.Stage.Run(3);

        Assert.IsType<MainScreen>(Screens.CurrentScreen);
        Assert.Equal((1, true), StorageData.LoadPrefs<RateUsData>("RateUsPrefs") is { } data ? (data.ShowCount, data.Rated) : default);
    }
}
