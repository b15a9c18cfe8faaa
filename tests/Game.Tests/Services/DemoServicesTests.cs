using QVX.Tests.Ui;
using SharedClient;

namespace QVX.Tests;

public sealed class DemoServicesTests
{
    [Fact]
    public void WhoeverIsSignedInForPicturesFindsEveryServiceLoaded()
    {
        using var stage = new ScreenStage();
        stage.Finish(DemoPlayer.SignIn());

        Assert.NotEmpty(Services.Dealer.GetAllCarsForSale(Services.Player));
        Assert.NotEmpty(Services.MissionsProcessor.Missions);
        Assert.Equal("TORQ", Services.Club.CurrentClubDetails?.Tag);
        Assert.NotEmpty(Services.Club.ClubChatService.Messages);
        Assert.NotEmpty(Services.Club.ClubWorkshopService.CarSlots!);
        Assert.True(Services.NftInventory.HasWorkshops);
        Assert.Contains(Services.Player.Context!.Cars, car => TimersSkipHelper.GetCarHeldSlot(car.Id) is not null);
        Assert.Null(TimersSkipHelper.GetCarHeldSlot());
        Assert.Empty(stage.Errors);
    }
}
