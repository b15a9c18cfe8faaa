using QVX.Cloud.Shared.Calls.Orvane;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Orvane;
using QVX.Nft;
using QVX.NftWorkshop;
using QVX.Tests.Ui;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests;

public sealed class CollectionTests
{
    static CollectionTests() => GameApp.Register();

    [Theory]
    [InlineData(false, null, null, false, WorkshopState.Unknown, WorkshopState.CanBeInstalled)]
    [InlineData(true, "Installed in club", null, false, WorkshopState.Installed, WorkshopState.Installed)]
    [InlineData(true, "Repair", null, false, WorkshopState.Unknown, WorkshopState.Unknown)]
    [InlineData(true, "Installed in club", null, true, WorkshopState.SetForSale, WorkshopState.SetForSale)]
    [InlineData(false, null, BlockchainState.Issued, false, WorkshopState.Unknown, WorkshopState.CanBeInstalled)]
    [InlineData(false, null, "Listed", false, WorkshopState.SetForSale, WorkshopState.SetForSale)]
    public void OnlyAFreeWorkshopCanBeInstalledInTheClub(bool isLocked, string? reason, string? blockchain, bool isLockedThere, WorkshopState inInventory, WorkshopState inChoice)
    {
        var item = new OrvaneItem { Locked = isLocked, LockedReason = reason, BlockchainState = blockchain, LockedByBlockchain = isLockedThere };
        Assert.Equal((inInventory, inChoice), (NFTInventoryScreenPresenter.GetItemState(item, false), NFTInventoryScreenPresenter.GetItemState(item, true)));
    }

    [Theory]
    [InlineData("15", "15%", .75f)]
    [InlineData("15%", "15%", .75f)]
    [InlineData("", "0%", 0)]
    public void SavingsAreShownInPercent(string stored, string text, float fill)
    {
        var saving = NFTInventoryItemModel.CreateParamSections(new() { UpgradeCostEfficiency = stored })[0].Params[3];
        Assert.Equal(("lbl_upgrade_name", text, fill), (saving.Name, saving.Text, MathF.Round(saving.Val, 3)));
    }

    /// <summary>The club receives the selected workshop, or none if the player leaves.</summary>
    [Theory]
    [InlineData(true, "demo-hall")]
    [InlineData(false, "")]
    public void AWorkshopIsSelectedForTheClub(bool installs, string chosen)
    {
        using var stage = new ScreenStage();
        stage.Finish(DemoPlayer.SignIn("kettra_boxen"));
        stage.Finish(SettingsScreen.Open()); // any screen to return to
        var choice = NFTInventoryScreen.SelectWorkshop();
        stage.Run(2);
        var (presenter, view) = (NFTInventoryScreen.GetPresenter(), NFTInventoryScreen.Screen.View!);
        Assert.Equal(["demo-shed", "demo-hall"], presenter.Model.Items.Select(static item => item.NftId));
        Assert.False(view.Toggles[1].Toggle.Object.ActiveSelf);

        presenter.SelectItem(presenter.Model.Items[1]);
        stage.Run(.1);
        Assert.Equal((true, false), (view.Workshops.InstallWorkshopButton.Object.ActiveSelf, view.Workshops.ManageWorkshopButton.Object.ActiveSelf));
        if (installs) presenter.OnInstallWorkshop();
        else stage.Press(Key.Escape);
        stage.Run(1);
        Assert.Equal(chosen, stage.Finish(choice));
    }

    [Fact]
    public void APlayerWithSparkPlugsNeverReadsThatTheyHaveNone()
    {
        using var stage = new ScreenStage();
        stage.Finish(DemoPlayer.SignIn("kettra_boxen"));
        using var recorder = new PageRecorder();
        stage.Finish(NFTInventoryScreen.Open());
        UserInterface.Current.Select(NFTInventoryScreen.Screen.View!.Toggles[1].Toggle);
        stage.Press(Key.Return);
        stage.Run(1);
        Assert.Empty(recorder.Faults);
    }

    [Fact]
    public void TheCollectionDoesNotReturnWithTheTabThatItLeaves()
    {
        using var stage = new ScreenStage();
        stage.Finish(DemoPlayer.SignIn("kettra_boxen"));
        stage.Finish(NFTInventoryScreen.Open());
        stage.Run(1);
        NFTInventoryScreen.Screen.View!.Toggles[1].Toggle.IsOn = true;
        stage.Run(1);
        stage.Finish(SettingsScreen.Open());
        DemoPlayer.FramesPerCall = 4;

        using var recorder = new PageRecorder();
        stage.Finish(SettingsScreen.Close());
        stage.Run(1);
        Assert.Empty(recorder.Faults);
    }

    /// <summary>The player may change the tab, or leave and return, before the list has arrived.</summary>
    [Fact]
    public void TheCollectionIsShownOnceAndNotBeforeItIsLoaded()
    {
        using var game = new NewPlayerGame();
        game.BuyFirstCar();
        game.Session.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(5, 4, 5) })); // opens the shop for clubs
        game.Give("hard", 12);
        var offer = game.Session.Run(Services.ShopService.GetRegularShop("club"))!.CurrentTab!.Items![0];
        Assert.NotNull(game.Session.Run(Services.ShopService.BuyForVirtualCurrency("club", offer.ShopEntityId!, ShopItemType.Item)));
        game.Session.Run(NFTInventoryScreen.Open());

        game.Session.Link.IsStalled = true;
        var (screen, tabs) = (NFTInventoryScreen.Screen, NFTInventoryScreen.Screen.View!.Toggles);
        foreach (var isActive in (bool[])[false, true, false, true]) screen.Object.SetActive(isActive);
        tabs[1].Toggle.IsOn = true;
        Assert.All(tabs, static tab => Assert.False(tab.Content.ActiveSelf));

        game.Session.Link.IsStalled = false;
        game.Session.Run(1);
        Assert.Equal([false, true], tabs.Select(static tab => tab.Content.ActiveSelf));
        tabs[0].Toggle.IsOn = true;
        game.Session.Run(.1);
        Assert.Equal(["shed_1"], screen.Presenter.Model.Items.Select(static item => item.ItemId));

        game.Session.Link.Answers[nameof(GetPlayerInventoryCall)] = "the publisher does not respond";
        game.Session.Run(SettingsScreen.Open());
        game.Session.Run(SettingsScreen.Close());
        game.Session.Run(1);
        Assert.Equal(["shed_1"], screen.Presenter.Model.Items.Select(static item => item.ItemId));
    }
}
