using QVX.Cloud.Shared.Aggregate.Events.Nft;
using QVX.Tests.Ui;
using QVX.UI;
using SharedClient;

namespace QVX.Tests;

public sealed class DemoServicesTests
{
    [Fact]
    public void APlayerSignedInForScreenshotsHasAllServicesLoaded()
    {
        using var stage = new ScreenStage();
        stage.Finish(DemoPlayer.SignIn());

        Assert.NotEmpty(Services.Dealer.GetAllCarsForSale(Services.User));
        Assert.NotEmpty(Services.MissionsProcessor.Missions);
        Assert.Equal("TORQ", Services.Club.CurrentClubDetails?.Tag);
        Assert.NotEmpty(Services.Club.ClubChatService.Messages);
        Assert.NotEmpty(Services.Club.ClubWorkshopService.CarSlots!);
        Assert.True(Services.NftInventory.HasWorkshops);
        Assert.Contains(Services.User.Game.Cars, car => TimersSkipHelper.GetCarHeldSlot(car.Id) is not null);
        Assert.Null(TimersSkipHelper.GetCarHeldSlot());
        Assert.NotEmpty(stage.Finish(Services.ShopService.GetRegularShop("featured"))!.CurrentTab!.Items!);
        Assert.NotEmpty(stage.Finish(Services.Club.GetRecommendedClubs()));
        var board = stage.Finish(Services.Server.GetLeaderboard(Services.User.Game.PlayerId, "stakes-soft", int.MinValue));
        Assert.True(board.Count > 20);
        Assert.True(stage.Finish(Services.Dealer.PurchaseCar(Services.Dealer.GetAllCarsForSale(Services.User).First(car => car.CanBuyCar(Services.User.Game)))));
        Assert.Empty(stage.Errors);
    }

    [Fact]
    public void NotificationsAreReportedOnceHoweverOftenThePlayerIsLoaded()
    {
        using var stage = new ScreenStage();
        stage.Finish(ScreenA.Open());
        stage.Finish(DemoPlayer.SignIn());
        for (var i = 0; i < 3; i++) stage.Finish(Services.User.ReloadUser());

        var player = (DemoPlayer)Services.User;
        player.RaiseServerEvent(new NftItemSold("a workshop", NftItemType.Workshop));
        player.RaiseServerEvent(new NftItemBought("another", NftItemType.Workshop));
        stage.Run(2);
        Assert.Equal(2, Screens.Count);
        Assert.IsType<MsgPopup>(Screens.CurrentScreen);
    }

    [Fact]
    public void AChangedTokenIsReportedOnlyWhenNothingIsLoading()
    {
        using var stage = new ScreenStage();
        stage.Finish(ScreenA.Open());
        stage.Finish(DemoPlayer.SignIn());
        stage.Finish(LoadingScreen.Open());
        ((DemoPlayer)Services.User).RaiseServerEvent(new NftItemSold("a workshop", NftItemType.Workshop));
        stage.Run(2);
        Assert.IsType<LoadingScreen>(Screens.CurrentScreen);
        Preloader.Close();
        stage.Run(2);
        Assert.IsType<MsgPopup>(Screens.CurrentScreen);
    }
}
