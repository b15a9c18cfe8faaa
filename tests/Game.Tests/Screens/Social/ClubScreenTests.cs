using System.Globalization;
using QVX.Cloud.Shared.Data.Club;
using QVX.Cloud.Shared.Orvane;
using QVX.NftWorkshop;
using QVX.SerializationData.Balance.Impl;
using QVX.Cloud.Shared.Workshop;
using QVX.Tests.Session;
using QVX.Tests.Ui;
using QVX.UI;
using QVX.UI.TimersScreen;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests;

public sealed class ClubScreenTests
{
    [Fact]
    public void APlayerCreatesAClubChatsAndInstallsAWorkshop()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(ClubScreen.OpenClub());
        visit.Wait<ClubJoinCreateScreen>();
        visit.Press(Key.Return); // the main button
        visit.Wait<CreateClubPopup>();
        visit.Type("Night Shift");
        visit.Press(Key.Tab);
        visit.Type("NSHFT");
        visit.Press(Key.Tab);
        visit.Type("We never sleep");
        visit.Press(CreateClubPopup.Screen.CreateButton);
        visit.Press(Key.Return); // pressing twice only creates and charges for one club
        visit.Wait<ClubScreen>();
        Assert.Equal(("Night Shift", "NSHFT", ClubRole.Owner),
            (Services.Club.CurrentClubDetails!.Name, Services.Club.CurrentClubDetails.Tag, Services.Club.CurrentMemberDetails!.Role));
        visit.Until(() => SocialVisit.Soft == 15_000);
        Assert.Equal("Member", ClubScreen.Screen.View!.Object.GetBelow<ClubCard>()!.Members.Caption); // singular, for a single member

        var hall = ClubScreen.Screen.View!.Hall;
        hall.InputField.Focus();
        visit.Type("Anybody here?");
        visit.Press(Key.Return);
        Assert.Equal(("", false), (hall.InputField.Text, hall.SendButton.IsInteractable));
        var messages = ClubScreen.Screen.Presenter.Model.ClubHallModel.ChatMessages;
        visit.Until(() => messages.Count == 1);
        Assert.Equal(("Anybody here?", true), (messages[0].Text, messages[0].IsOwn));
        visit.Until(() => hall.Object.GetBelow<ChatItemView>().Exists());
        Assert.All(hall.Object.GetAllBelow<Control>(), static control => Assert.NotNull(control.Object.Get<UIClickSound>())); // including the message, which is created after its screen

        BuyWorkshop(visit);
        visit.Press(ClubScreen.Screen.View.TabOf(ClubScreenTab.Workshop));
        visit.Press(ClubScreen.Screen.View.WorkshopsView.Object.GetBelow<ClubWorkshopItem>(includeInactive: true)!.FreeButton);
        visit.Wait<NFTInventoryScreen>();
        visit.Game.Run(SettingsScreen.Open()); // from the top bar; on return, the workshop can still be chosen
        visit.Wait<SettingsScreen>();
        visit.Press(Key.Escape);
        visit.Wait<NFTInventoryScreen>();
        visit.Press(NFTInventoryScreen.Screen.View!.Workshops.InstallWorkshopButton);
        var places = ClubScreen.Screen.Presenter.Model.ClubWorkshopsModel;
        visit.Until(() => places.UsedSlots == 1);
        Assert.Equal(("bay_1", true), (places.Items[0].Workshop!.ItemId, places.Items[0].IsManager));
        Assert.Equal(ClubData.MaxWorkshopSlots, places.Items.Count);

        visit.Wait<ClubScreen>();
        visit.Press(ClubScreen.Screen.View.WorkshopButton);
        visit.Wait<ClubWorkshopScreen>();
        visit.Press(ClubWorkshopScreen.Screen.View!.CustomizeButton.Tile.Button);
        visit.Wait<CarCustomizeScreen>();
        visit.Press(Key.Escape);
        visit.Wait<ClubWorkshopScreen>();

        // Others may take the bay when the car leaves it, so the club is asked.
        var (workshop, car) = (Services.Club.ClubWorkshopService, Services.User.CurrentCar!);
        visit.Game.Run(workshop.StartCustomization(car.Id, car.State.Customization with { SmokeColor = "#FF0000FF" }));
        Assert.Contains(workshop.CarSlots!, slot => !slot.IsEmpty);
        visit.Game.Run(car.State.CustomizationState.InstallationDuration.TotalSeconds + 1);
        visit.Until(() => workshop.CarSlots!.All(slot => slot.IsEmpty));

        visit.Press(Key.Escape);
        visit.Wait<ClubScreen>();
        visit.Press(Key.Escape);
        visit.Wait<MainScreen>();
        Assert.Empty(visit.Errors);
    }

    [Fact]
    public void ThePressedClubIsJoinedAndAPlayerWhoLeavesHasToWait()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(ClubScreen.OpenClub());
        visit.Wait<ClubJoinCreateScreen>();
        var list = ClubJoinCreateScreen.Screen;
        visit.Until(() => list.Presenter.Model.AvailableClubs.Count > 3);
        var third = list.Presenter.Model.AvailableClubs[2];
        list.Presenter.OnClubSelected(third);
        visit.Wait<ClubInfoPopup>();
        visit.Press(Key.Escape);
        visit.Wait<ClubJoinCreateScreen>();
        list.Presenter.OnClubSelected(third);
        visit.Wait<ClubInfoPopup>();
        visit.Press(ClubInfoPopup.Screen.View!.JoinButton);
        visit.Wait<ClubScreen>();
        Assert.Equal(third.ClubDetails.Tag, Services.Club.CurrentClubDetails!.Tag);

        var presenter = ClubScreen.Screen.Presenter;
        presenter.OnTabSelected(ClubScreenTab.Members);
        visit.Until(() => presenter.Model.ClubMembersModel.MembersDetails.Count > 1);
        presenter.OnQuitClub();
        visit.Wait<ClubExitConfirmPopup>();
        visit.Press(Key.Escape); // means no
        visit.Wait<ClubScreen>();
        presenter.OnQuitClub();
        visit.Wait<ClubExitConfirmPopup>();
        visit.Press(ClubExitConfirmPopup.Screen.View!.ConfirmButton);
        visit.Wait<MainScreen>();
        Assert.Null(Services.Club.CurrentClubDetails);

        visit.Game.Run(ClubScreen.OpenClub());
        visit.Wait<ClubJoinCreateScreen>();
        visit.Until(() => list.Presenter.Model.AvailableClubs.Count > 0);
        Assert.InRange(list.Presenter.Model.CanJoinAt - Services.GetTime(), TimeSpan.FromHours(23), TimeSpan.FromHours(24));
        Assert.False(list.View!.CreateClubButton.IsUsable); // creating a club also has to wait
        Assert.True(UserInterface.Current.Selected!.IsUsable);
        list.Presenter.OnClubSelected(third);
        visit.Wait<ClubInfoPopup>();
        Assert.Equal((false, true), (ClubInfoPopup.Screen.View.JoinButton.Object.ActiveSelf, ClubInfoPopup.Screen.View.JoinClubTimeoutRoot.ActiveSelf));
        Assert.Empty(visit.Errors);
    }

    [Fact]
    public void AGrowingClubHasAsManyMembersInItsInformationAsOnItsCard()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(Services.Club.CreateClub("Night Shift", "NSHFT", "We never sleep", "emblem_01_cat"));
        visit.Game.Time.Advance(TimeSpan.FromDays(2));
        visit.Game.Run(ClubScreen.OpenClub());
        visit.Wait<ClubScreen>();
        visit.Game.Run(1);
        ClubScreen.Screen.Presenter.OnShowInfo();
        visit.Wait<ClubInfoPopup>();
        var (card, information) = (ClubScreen.Screen.Presenter.Model.MembersCount, ClubInfoPopup.GetPresenter().Model.ClubDetails!.MembersCount);
        Assert.Equal((true, card), (card > 1, information));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void AnOwnerWithoutAWorkshopToBringIsLedToThoseInTheShop(bool hasInstalledOne)
    {
        using var visit = new SocialVisit();
        visit.Game.Run(Services.Club.CreateClub("Night Shift", "NSHFT", "We never sleep", "emblem_01_cat"));
        if (hasInstalledOne) BuyAndInstallWorkshop(visit);
        visit.Game.Run(ClubScreen.OpenClub());
        visit.Wait<ClubScreen>();
        ClubScreen.Screen.Presenter.OnSelectWorkshop();
        visit.Wait<ConfirmPopup>();
        visit.Press(Key.Return);
        visit.Until(() => ShopScreen.GetPresenter().Model.Items.Exists(static offer => offer.Title == "shop_token_shed_1"));
        visit.Wait<ShopScreen>();
        visit.Press(Key.Escape);
        visit.Wait<ClubScreen>();
    }

    [Fact]
    public void TheOwnerSeesNewMembersAndTheMembersAreToldWhenTheClubEnds()
    {
        using var games = new TwoGames();
        games.Ann.Do(static () => Services.Club.CreateClub("Night Shift", "NSHFT", "We never sleep", "emblem_01_cat"));
        games.Until(static () => Services.Club.Exist, static () => true);
        games.Ann.Do(ClubScreen.OpenClub);
        games.Until(static () => ClubScreen.GetPresenter() is { CurrentTab: ClubScreenTab.Hall, Model: { ClubMembersModel.MembersDetails.Count: 1 } }, static () => true);

        games.Ben.Do(static () => Services.Club.JoinClub("NSHFT"));
        games.Until(static () => true, static () => Services.Club.Exist);
        games.Ben.Do(static () => ClubScreenPresenter.SendMessage("Hello"));
        games.Until(static () => ClubScreen.GetPresenter().Model.MembersCount == 2, static () => true);

        games.Ben.Do(ClubScreen.OpenClub);
        games.Until(static () => true, static () => Screens.CurrentScreen is ClubScreen { IsActive: true });
        games.Ann.Do(static () => Services.Club.LeaveClub());
        games.Until(static () => true, static () => Screens.CurrentScreen is MsgPopup { IsActive: true });
    }

    /// <summary>In the club's garage, which is no longer accessible, or when returning from another screen to the club or its garage.</summary>
    [Theory, InlineData(true, false), InlineData(true, true), InlineData(false, true)]
    public void ARemovedMemberIsToldWhereverTheyAreInTheClub(bool isInItsGarage, bool isElsewhere)
    {
        using var games = new TwoGames();
        var ben = LetBenJoinAnnsClub(games);
        games.Ben.Do(ClubScreen.OpenClub);
        Arrive<ClubScreen>();
        if (isInItsGarage)
        {
            games.Ben.Do(static () => ClubWorkshopScreen.Open());
            Arrive<ClubWorkshopScreen>();
            games.Ben.Do(static () => CarUpgradeScreen.Open(Services.User.CurrentCar!.Id, Services.Club.ClubWorkshopService));
            Arrive<CarUpgradeScreen>();
        }
        if (isElsewhere)
        {
            games.Ben.Do(static () => ShopScreen.Open());
            Arrive<ShopScreen>();
        }

        games.Ann.Do(() => Services.Club.KickFromClub(ben));
        if (isElsewhere)
        {
            var frames = 0;
            games.Until(static () => true, () => !Services.Club.Exist && ++frames > 10);
            games.Ben.Do(static () => ShopScreen.Close());
        }
        Arrive<MsgPopup>();
        Assert.Equal([typeof(MainScreen), typeof(MsgPopup)], games.Ben.Do(static () => Screens.Stack.Select(static screen => screen.GetType()).ToArray()));

        void Arrive<T>() where T : BaseScreen => games.Until(static () => true, static () => Screens.CurrentScreen is T { IsActive: true } && Screens.IsInputEnabled);
    }

    /// <summary>A lost event is repeated later than the player may be reloaded for another reason.</summary>
    [Fact]
    public void ARemovedMemberIsToldAlsoIfTheEventIsLost()
    {
        using var games = new TwoGames();
        var ben = LetBenJoinAnnsClub(games);
        games.Ben.Do(ClubScreen.OpenClub);
        games.Until(static () => true, static () => Screens.CurrentScreen is ClubScreen { IsActive: true } && Screens.IsInputEnabled);
        games.Ben.Visit.Game.Link.OnEvent = static () => Fault.Lost;
        var removal = games.Ann.Do(() => Services.Club.KickFromClub(ben));
        games.Until(() => removal.IsCompleted, static () => true);
        games.Ben.Do(static () => Services.User.ReloadUser());
        games.Until(static () => true, static () => Screens.CurrentScreen is MsgPopup { IsActive: true });
    }

    /// <summary>The place behind the screen takes a moment to load.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void AMemberRemovedWhileAScreenOfTheClubOpensIsTold(bool isItsGarage)
    {
        using var games = new TwoGames();
        var ben = LetBenJoinAnnsClub(games);
        games.Ben.Do(ClubScreen.OpenClub);
        if (isItsGarage)
        {
            games.Until(static () => true, static () => Screens.CurrentScreen is ClubScreen { IsActive: true } && Screens.IsInputEnabled);
            games.Ben.Do(static () => ClubWorkshopScreen.Open());
        }
        games.Ann.Do(() => Services.Club.KickFromClub(ben));
        games.Until(static () => true, static () => Screens.CurrentScreen is MsgPopup { IsActive: true });
    }

    [Fact]
    public void AJobInAClubThatThePlayerHasLeftCanBeSkippedForGems()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(GarageScreen.Open()); // loads the place in advance, because that takes real time, in which the job would end
        visit.Game.Run(Services.Club.JoinClub("TORQ"));
        var upgrade = Services.User.CurrentCar!.State.AllAvailableToInstallUpgrades.First().Name;
        Assert.Equal(WorkshopSlotPlaceResult.Placed, visit.Game.Run(Services.Club.ClubWorkshopService.StartUpgrade(Services.User.CurrentCar.Id, upgrade)));
        Assert.True(visit.Game.Run(Services.Club.LeaveClub()));

        var gems = SocialVisit.Hard;
        visit.Game.Run(TimersSkipScreen.Open(isRaceBlocker: true));
        visit.Wait<TimersSkipScreen>();
        TimersSkipScreen.Screen.Presenter.OnSkipService(TimersSkipScreen.Screen.Presenter.Model.TimersSkip.Single());
        visit.Until(() => Screens.CurrentScreen is not TimersSkipScreen);
        Assert.Equal((false, true), (Services.User.CurrentCar.State.UpgradesState.IsInstalling(), SocialVisit.Hard < gems));
    }

    [Fact]
    public void IfAClubCannotBeCreatedThePlayerSeesWhyAndCanTryAgain()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(CreateClubPopup.Open(ClubJoinCreateScreen.GetPresenter()));
        visit.Wait<CreateClubPopup>();
        var popup = CreateClubPopup.Screen;
        (popup.ClubName.Field.Text, popup.ClubTag.Field.Text, popup.ClubDescription.Field.Text) = ("Torque Union ", "FRST", "We are first");
        visit.Press(popup.CreateButton);
        visit.Until(() => popup.Form.IsInteractable);
        Assert.True(popup.ClubName.Edge.ActiveSelf);

        (popup.ClubName.Field.Text, popup.ClubTag.Field.Text) = ("Not Torque Union", "TORQ");
        visit.Press(popup.CreateButton);
        visit.Until(() => popup.ClubTag.Edge.ActiveSelf);
        Assert.True(popup.Form.IsInteractable);
        Assert.Equal(20_000, SocialVisit.Soft);

        popup.ClubTag.Field.Text = "FRST";
        Assert.False(popup.ClubTag.Edge.ActiveSelf);
        visit.Press(popup.CreateButton);
        visit.Wait<ClubScreen>();
    }

    [Fact]
    public void TheChatShowsTheLatestMessagesAndScrollingLoadsEarlierOnes()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(Services.Club.CreateClub("Night Shift", "NSHFT", "We never sleep", "emblem_01_cat"));
        visit.Game.Run(ClubScreen.OpenClub());
        visit.Wait<ClubScreen>();
        var hall = ClubScreen.Screen.Presenter.Model.ClubHallModel;
        for (var i = 1; i < 200; i++)
        {
            Assert.True(visit.Game.Run(ClubScreenPresenter.SendMessage($"{i}")));
            visit.Game.Time.Advance(TimeSpan.FromSeconds(1)); // a player cannot send messages any faster
        }
        Say(200);
        Assert.Equal((1, 200), Shown());

        visit.Game.Run(Services.Club.ClubChatService.JoinChat("NSHFT")); // reloads the chat
        Screens.ReportChange();
        visit.Until(() => hall.ChatMessages.Count == 10);
        Assert.Equal((191, 200), Shown());
        Turn();
        visit.Until(() => hall.ChatMessages.Count == 20);
        Say(201); // arrives while the player reads older messages
        Assert.Equal((181, 201), Shown());
        for (var first = 171; first > 0; first -= 10)
        {
            Turn();
            visit.Until(() => Shown() == (first, 201));
            visit.Game.Run(1);
        }
        Turn();
        Assert.Equal((1, 201), Shown());
        Assert.Equal(Enumerable.Range(1, 201).Select(i => $"{i}"), hall.ChatMessages.Select(message => message.Text));
        Assert.Empty(visit.Errors);

        void Say(int number)
        {
            Assert.True(visit.Game.Run(ClubScreenPresenter.SendMessage($"{number}")));
            visit.Until(() => hall.ChatMessages.LastOrDefault()?.Text == $"{number}");
            visit.Game.Run(1);
        }

        void Turn()
        {
            Input.Feed(InputEvent.Move(Window.Size * new System.Numerics.Vector2(.4f, .5f)));
            var count = hall.ChatMessages.Count;
            for (var i = 0; i < 60 && hall.ChatMessages.Count == count; i++)
            {
                Input.Feed(InputEvent.Wheel(new(0, 1)));
                visit.Game.Run(.05);
            }
        }

        (int, int) Shown() => (int.Parse(hall.ChatMessages[0].Text), int.Parse(hall.ChatMessages[^1].Text));
    }

    /// <summary>A restarted back end does not deliver what was written before the game has reconnected. The history contains it.</summary>
    [Fact]
    public void AMessageThatWasMissedAppearsWhereItBelongs()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(Services.Club.CreateClub("Night Shift", "NSHFT", "We never sleep", "emblem_01_cat"));
        visit.Game.Run(ClubScreen.OpenClub());
        visit.Wait<ClubScreen>();
        string[] texts = [.. Enumerable.Range(1, 25).Select(static i => $"{i}")];
        foreach (var text in texts)
        {
            visit.Game.Link.OnEvent = () => text == "24" ? Fault.Lost : Fault.None;
            Assert.True(visit.Game.Run(ClubScreenPresenter.SendMessage(text)));
            visit.Game.Run(1);
        }
        Services.Club.ClubChatService.LoadMessages();
        for (var frame = 0; frame < 60; frame++)
        {
            visit.Game.Step();
            Assert.True(ClubScreen.Screen.View!.Hall.Object.GetBelow<ChatItemView>().Exists()); // no flicker
        }
        Assert.Equal(texts[^10..], ClubScreen.Screen.Presenter.Model.ClubHallModel.ChatMessages.Select(static message => message.Text));
    }

    /// <summary>The player would otherwise send a message twice.</summary>
    [Theory, InlineData(Fault.ResponseLost, ""), InlineData(Fault.Lost, "Anybody here?")]
    public void OnlyAMessageThatDidNotArriveIsGivenBack(Fault fault, string kept)
    {
        using var visit = new SocialVisit();
        visit.Game.Run(Services.Club.CreateClub("Night Shift", "NSHFT", "We never sleep", "emblem_01_cat"));
        visit.Game.Run(ClubScreen.OpenClub());
        visit.Wait<ClubScreen>();
        visit.Game.Run(1);
        var field = ClubScreen.Screen.View!.Hall.InputField;
        field.Focus();
        visit.Type("Anybody here?");
        var calls = 0;
        visit.Game.Link.OnCall = _ => calls++ == 0 ? fault : Fault.None;
        visit.Press(Key.Return);
        visit.Game.Run(1);
        Assert.Equal((kept, kept.Length > 0), (field.Text, InfoPopup.Screen.IsActive));
    }

    [Fact]
    public void AMessageThatFailedIsGivenBackAfterTheNextOne()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(Services.Club.JoinClub("TORQ"));
        visit.Game.Run(ClubScreen.OpenClub());
        visit.Wait<ClubScreen>();
        visit.Game.Run(1);
        var field = ClubScreen.Screen.View!.Hall.InputField;
        field.Focus();
        visit.Type("Anybody here?");
        visit.Game.Link.IsStalled = true;
        visit.Press(Key.Return);
        visit.Type("I won!");
        var calls = 0;
        visit.Game.Link.OnCall = _ => calls++ == 0 ? Fault.Lost : Fault.None;
        visit.Game.Link.IsStalled = false;
        visit.Game.Run(1);
        Assert.Equal("I won!", field.Text);
        visit.Press(Key.Return);
        visit.Game.Run(1);
        Assert.Equal("Anybody here?", field.Text);
    }

    [Fact]
    public void ThePlayerCanTypeTheNextMessageAfterAPressOnTheButtonToSend()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(Services.Club.JoinClub("TORQ"));
        visit.Game.Run(ClubScreen.OpenClub());
        visit.Wait<ClubScreen>();
        var hall = ClubScreen.Screen.View!.Hall;
        hall.InputField.Text = "Hello";
        visit.Press(hall.SendButton);
        visit.Press(Key.E); // also the key for the next tab
        visit.Type("Everybody here?");
        Assert.Equal(("Everybody here?", ClubScreenTab.Hall), (hall.InputField.Text, ClubScreen.Screen.Presenter.CurrentTab));
    }

    [Fact]
    public void AnUnsentMessageIsNotTakenToTheNextClub()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(Services.Club.JoinClub("TORQ"));
        visit.Game.Run(ClubScreen.OpenClub());
        visit.Wait<ClubScreen>();
        var field = ClubScreen.Screen.View!.Hall.InputField;
        field.Text = "Goodbye";
        visit.Game.Run(ClubScreen.Close());
        visit.Game.Run(ClubScreen.OpenClub());
        Assert.Equal("Goodbye", field.Text);

        visit.Game.Run(ClubScreen.Close());
        visit.Game.Run(Services.Club.LeaveClub());
        visit.Game.Time.Advance(TimeSpan.FromDays(2));
        Assert.True(visit.Game.Run(Services.Club.JoinClub("ROYAL")));
        visit.Game.Run(ClubScreen.OpenClub());
        Assert.Equal("", field.Text);
    }

    [Fact]
    public void MessagesFromBeforeMidnightShowTheirDay()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(Services.Club.CreateClub("Night Shift", "NSHFT", "We never sleep", "emblem_01_cat"));
        visit.Game.Run(ClubScreen.OpenClub());
        visit.Wait<ClubScreen>();
        var now = Services.GetTime().ToLocalTime();
        visit.Game.Time.Advance(now.Date.AddDays(1) - now - TimeSpan.FromMinutes(2));
        Assert.True(visit.Game.Run(ClubScreenPresenter.SendMessage("Still up?")));
        var sentAt = Services.GetTime().ToLocalTime();
        visit.Until(() => Shows("t"));
        visit.Game.Time.Advance(TimeSpan.FromMinutes(5));
        visit.Game.Run(1);
        Assert.True(Shows("g"));

        bool Shows(string format) => ClubScreen.Screen.View!.Hall.Object.GetBelow<ChatItemView>() is { } row
            && row.Object.GetAllBelow<Label>().Any(label => label.Text == sentAt.ToString(format, CultureInfo.CurrentCulture));
    }

    /// <summary>Somebody above the member in the list has left the club in the meantime.</summary>
    [Fact]
    public void AMembersMenuDoesNotMoveToAnotherMember()
    {
        using var stage = new ScreenStage();
        GameApp.Register();
        stage.Finish(DemoPlayer.SignIn("kettra_boxen"));
        Services.Club.CurrentMemberDetails!.Role = ClubRole.Owner;
        stage.Finish(ClubScreen.Open());
        ClubScreen.Screen.View!.TabOf(ClubScreenTab.Members).IsOn = true;
        stage.Run(1);
        var view = ClubScreen.Screen.Object.GetBelow<SubScreenMembers>()!;
        ClubMemberDetails[] members = [.. from name in new[] { "Ada", "Bo", "Cleo" } select new ClubMemberDetails(name, ClubRole.Member) { Name = name }];
        view.Repaint(new() { MembersDetails = members });
        stage.Run(.1);
        var rows = view.Object.GetAllBelow<ClubMemberItemView>().ToArray();
        UserInterface.Current.Select(rows[1].Object.GetAllBelow<Button>().Last());
        stage.Press(Key.Return);
        Assert.Equal([false, true, false], rows.Select(row => row.IsMenuOpen));

        view.Repaint(new() { MembersDetails = members[1..] });
        Assert.Equal((false, 1), (rows[1].IsMenuOpen, rows[0].CanvasGroup.Opacity));
    }

    /// <summary>An installed workshop takes an hour before it makes jobs in the club cheaper.</summary>
    [Fact]
    public void TheClubChargesThePriceThatItsPanelShows()
    {
        using var visit = new SocialVisit(soft: 200_000);
        visit.Game.Run(Services.Club.CreateClub("Night Shift", "NSHFT", "We never sleep", "emblem_01_cat"));
        var (club, workshop) = (Services.Club.ClubWorkshopService, BuyAndInstallWorkshop(visit));
        visit.Game.Run(Services.Club.UpdateCurrentClubWorkshop());

        Assert.Equal(1, PayUpgrade(UpgradeType.Engine));
        visit.Game.Time.Advance(TimeSpan.FromHours(2)); // without reloading the club
        Assert.InRange(PayUpgrade(UpgradeType.Tires), .5m, .99m);

        // Somebody removes the workshop, which only the back end knows.
        visit.Game.Time.Advance(TimeSpan.FromHours(2));
        visit.Game.Run(Services.Server.MethodExecutor.EraseNftWorkshop(Services.User.Id!, workshop, "NSHFT"));
        var (before, next) = (SocialVisit.Soft, new UpgradeCategoryViewModel(UpgradeType.Engine, Services.User.CurrentCar!, club).CurrentUpgrade!);
        Assert.Equal(WorkshopSlotPlaceResult.PriceRaised, visit.Game.Run(club.StartUpgrade(Services.User.CurrentCar!.Id, next.Balance.Name)));
        Assert.Equal(before, SocialVisit.Soft);
        Assert.Equal(1, PayUpgrade(UpgradeType.Engine));

        // Returns the share of the full price.
        decimal PayUpgrade(UpgradeType type)
        {
            var upgrade = new UpgradeCategoryViewModel(type, Services.User.CurrentCar!, club).CurrentUpgrade!;
            var (coins, shown) = (SocialVisit.Soft, upgrade.Costs.TotalAmount);
            Assert.Equal(WorkshopSlotPlaceResult.Placed, visit.Game.Run(club.StartUpgrade(Services.User.CurrentCar!.Id, upgrade.Balance.Name)));
            Assert.Equal(shown, coins - SocialVisit.Soft);
            return shown / upgrade.Balance.InstallCost.TotalAmount;
        }
    }

    [Fact]
    public void ThePlayersOwnWorkshopShowsTheProgressOfAJobInTheClub()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(Services.Club.JoinClub("TORQ")); // jobs are faster there
        visit.Game.Run(Services.Club.UpdateCurrentClubWorkshop());
        var car = Services.User.CurrentCar!;
        visit.Game.Run(Services.Club.ClubWorkshopService.StartUpgrade(car.Id, car.State.UpgradesState.GetSortedUpgrades(UpgradeType.Engine)[0].Name));

        UpgradeView panel = new();
        Screens.CurrentScreen!.Object.Add(panel.Build(Place.Right(144, 872)));
        panel.Repaint(new UpgradeCategoryViewModel(UpgradeType.Engine, car, Services.UserWorkshop).CurrentUpgrade!, UpgradePanelState.Installing, isSkipping: false);

        Assert.Equal(WorkshopJob.Of(car.State)!.Progress, panel.Installing.GetBelow<ProgressBar>()!.Value, .01f);
    }

    [Fact]
    public void TheDetailsOfAWorkshopShowHowMuchLessAJobCosts()
    {
        using var stage = new ScreenStage();
        NftWorkshopInfoRow row = new();
        Scenes.Active.Add(row.Build());
        row.Repaint(new("", Costs: "25", Speed: "25", Bays: 1));
        Assert.Equal(["", "−20%", "+25%", "1"], row.Object.GetAllBelow<Label>().Select(static label => label.Text));
    }

    [Fact]
    public void AWorkshopThatIsTakenOutNoLongerWorksNorWeakensTheNextOne()
    {
        using var visit = new SocialVisit(soft: 200_000);
        visit.Game.Run(Services.Club.CreateClub("Night Shift", "NSHFT", "We never sleep", "emblem_01_cat"));
        for (var i = 0; i < 2; i++)
        {
            BuyAndInstallWorkshop(visit);
            visit.Game.Time.Advance(TimeSpan.FromHours(2));
        }
        visit.Game.Run(ClubScreen.OpenWorkshops());
        visit.Wait<ClubScreen>();
        var places = ClubScreen.Screen.Presenter.Model.ClubWorkshopsModel;
        visit.Until(() => places.UsedSlots == 2);
        Assert.Equal((true, true), (WorksAt(0, 100), WorksAt(1, 80)));

        visit.Game.Run(Services.Club.ClubWorkshopService.EraseNftWorkshop(places.Items[0].Slot!.HolderId!, places.Items[0].Slot!.ItemId!));
        ClubScreen.Screen.Presenter.OnUpdateWorkshops();
        visit.Game.Run(1);
        Assert.Equal((true, true), (WorksAt(0, 0), WorksAt(1, 100)));

        bool WorksAt(int place, int percent)
        {
            visit.Game.Run(NftWorkshopInfoPopup.Show(places.Items[place]));
            var isShown = NftWorkshopInfoPopup.Screen.Object.GetAllBelow<Label>().Any(label => label.Text == "lbl_bonuses_percents".Localize(percent));
            visit.Press(Key.Escape);
            visit.Wait<ClubScreen>();
            return isShown;
        }
    }

    [Fact]
    public void TheDetailsOfAnUnknownWorkshopDoNotShowThoseOfTheLastOne()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(Services.Club.JoinClub("TORQ"));
        visit.Game.Run(ClubScreen.OpenWorkshops());
        visit.Wait<ClubScreen>();
        var known = ClubScreen.Screen.Presenter.Model.ClubWorkshopsModel.Items[0];
        Assert.True(CountJobs(known) > 0);
        Assert.Equal(0, CountJobs(known with { Workshop = known.Workshop! with { ItemId = "new_at_the_publisher" } }));

        int CountJobs(ClubNftWorkshop place)
        {
            visit.Game.Run(NftWorkshopInfoPopup.Show(place));
            visit.Wait<NftWorkshopInfoPopup>();
            var count = NftWorkshopInfoPopup.Screen.Object.GetAllBelow<NftWorkshopInfoRow>().Count(static row => row.Object.ActiveInHierarchy);
            visit.Press(Key.Escape);
            visit.Wait<ClubScreen>();
            return count;
        }
    }

    [Fact]
    public void ABayOfTheClubIsFreeOnceTheJobOfAnotherMemberEnds()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(Services.Club.JoinClub("TORQ"));
        visit.Game.Run(ClubWorkshopScreen.Open());
        visit.Wait<ClubWorkshopScreen>();
        visit.Game.Run(1);
        var club = Services.Club.ClubWorkshopService;
        var bay = club.CarSlots!.First(static slot => slot.SlotType == WorkshopSlotType.Customization);
        club.SetSlotHoldUntil(bay.SlotId!, Services.GetTime().AddSeconds(2));
        visit.Game.Run(1);
        var (taken, free) = Count();
        visit.Game.Run(2);
        Assert.Equal((taken - 1, free + 1), Count());

        static (float Taken, int Free) Count()
        {
            var view = ClubWorkshopScreen.Screen.View!;
            var row = view.Object.GetAllBelow<ClubBaysRow>().First(static row => row.Type == WorkshopSlotType.Customization);
            var tile = view.CustomizeButton.Tile.Object.GetAllBelow<Label>().First(static label => label.Text.Contains('/'));
            return (row.Object.GetBelow<Marks>()!.Lit, int.Parse(tile.Text.Split('/')[0], CultureInfo.InvariantCulture));
        }
    }

    /// <summary>Another member has paid to finish their job, which no event tells.</summary>
    [Fact]
    public void APressOnAFullGarageShowsWhetherABayIsFreeByNow()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(Services.Club.CreateClub("Night Shift", "NSHFT", "We never sleep", "emblem_01_cat"));
        visit.Game.Run(ClubWorkshopScreen.Open());
        visit.Wait<ClubWorkshopScreen>();
        visit.Game.Run(1);
        var club = Services.Club.ClubWorkshopService;
        club.SetSlotHoldUntil(club.CarSlots!.Single(static slot => slot.SlotType == WorkshopSlotType.Customization).SlotId!, Services.GetTime().AddHours(1));
        visit.Game.Run(.1);
        var tile = ClubWorkshopScreen.Screen.View!.CustomizeButton.Tile.Button;
        visit.Press(tile);
        visit.Game.Run(1);
        Assert.IsType<ClubWorkshopScreen>(Screens.CurrentScreen);
        visit.Press(tile);
        visit.Wait<CarCustomizeScreen>();
    }

    /// <summary>On a slow connection, the player may be in the garage before its bays are known.</summary>
    [Fact]
    public void AGarageThatIsStillLoadingIsNotFull()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(Services.Club.JoinClub("TORQ"));
        visit.Game.Link.IsStalled = true;
        visit.Game.Run(ClubWorkshopScreen.Open());
        visit.Game.Run(1);
        var tile = ClubWorkshopScreen.Screen.View!.CustomizeButton.Tile;
        Assert.False(tile.Button.IsUsable);
        Assert.DoesNotContain(tile.Object.GetAllBelow<Label>(), static label => label.Object.ActiveInHierarchy && label.Text == "0/0");
        visit.Game.Link.IsStalled = false;
        visit.Press(tile.Button);
        visit.Wait<CarCustomizeScreen>();
    }

    /// <summary>After the start on a slow connection. The list of clubs is only for players without one.</summary>
    [Fact]
    public void AMemberWhoseClubIsStillLoadingGetsToIt()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(Services.Club.JoinClub("TORQ"));
        Services.Set(new ClubData());
        visit.Game.Link.OnCall = static _ => Fault.Delayed;
        Services.User.ReloadUser().Forget();
        for (var i = 0; i < 2; i++) ClubScreen.OpenClub().Forget();
        visit.Until(static () => Screens.Count > 1);
        Assert.IsNotType<ClubJoinCreateScreen>(Screens.Stack[1]);
        visit.Wait<ClubScreen>();
    }

    /// <summary>The place behind it may take seconds to load.</summary>
    [Fact]
    public void AMemberWhoIsRemovedWhileTheClubOpensIsToldSo()
    {
        using var games = new TwoGames();
        games.Ann.Do(static () => Services.Club.CreateClub("Night Shift", "NSHFT", "We never sleep", "emblem_01_cat"));
        games.Until(static () => Services.Club.Exist, static () => true);
        var ben = games.Ben.Do(static () => Services.User.Game.PlayerId);
        games.Ben.Do(static () => Services.Club.JoinClub("NSHFT"));
        games.Until(static () => true, static () => Services.Club.Exist);
        games.Ben.Do(static () =>
        {
            Screens.LoadAdditiveScene = static async _ => await Wait.Until(static () => !Services.Club.Exist);
            return ClubScreen.OpenClub();
        });
        games.Ann.Do(() => Services.Club.KickFromClub(ben));
        games.Until(static () => true, static () => Screens.CurrentScreen is MsgPopup { IsActive: true });
    }

    [Fact]
    public void AMemberWhoIsRemovedWhileLeavingIsNotToldToStay()
    {
        using var games = new TwoGames();
        games.Ann.Do(static () => Services.Club.CreateClub("Night Shift", "NSHFT", "We never sleep", "emblem_01_cat"));
        games.Until(static () => Services.Club.Exist, static () => true);
        var ben = games.Ben.Do(static () => Services.User.Game.PlayerId);
        games.Ben.Do(static () => ClubJoinCreateScreen.GetPresenter().JoinClubTask("NSHFT"));
        games.Until(static () => true, static () => Screens.CurrentScreen is ClubScreen { IsActive: true } && Screens.IsInputEnabled);

        games.Ben.Visit.Game.Link.OnCall = static _ => Fault.Delayed;
        games.Ben.Do(static () =>
        {
            ClubScreen.Screen.Presenter.OnQuitClub();
            ClubExitConfirmPopup.GetPresenter().OnConfirmButton();
            return true;
        });
        games.Ann.Do(() => Services.Club.KickFromClub(ben));
        var isTold = false;
        games.Until(static () => true, () =>
        {
            isTold |= Screens.IsInStack<InfoPopup>();
            return Screens.CurrentScreen is MsgPopup { IsActive: true } && !ClubScreen.GetPresenter().IsLeaving;
        });
        Assert.False(isTold);
    }

    /// <summary>The response opens the club or closes it, wherever the player is by then.</summary>
    [Fact]
    public void APlayerWhoIsJoiningOrLeavingAClubStaysOnThePage()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(ClubScreen.OpenClub());
        visit.Wait<ClubJoinCreateScreen>();
        visit.Until(() => ClubJoinCreateScreen.Screen.Presenter.Model.AvailableClubs.Count > 0);
        ClubJoinCreateScreen.Screen.Presenter.OnClubSelected(ClubJoinCreateScreen.Screen.Presenter.Model.AvailableClubs[0]);
        visit.Wait<ClubInfoPopup>();
        visit.Game.Link.IsStalled = true;
        visit.Press(ClubInfoPopup.Screen.View!.JoinButton);
        visit.Press(Key.Escape);
        visit.Game.Run(1);
        Assert.IsType<ClubInfoPopup>(Screens.CurrentScreen);
        visit.Game.Link.IsStalled = false;
        visit.Wait<ClubScreen>();

        ClubScreen.Screen.Presenter.OnQuitClub();
        visit.Wait<ClubExitConfirmPopup>();
        visit.Game.Link.IsStalled = true;
        visit.Press(ClubExitConfirmPopup.Screen.View!.ConfirmButton);
        visit.Wait<ClubScreen>();
        visit.Press(ClubScreen.Screen.View!.WorkshopButton);
        visit.Game.Run(1);
        Assert.IsType<ClubScreen>(Screens.CurrentScreen);
        visit.Game.Link.IsStalled = false;
        visit.Wait<MainScreen>();
    }

    [Fact]
    public void TheMembersOfThePreviousClubAreNotShownInTheNextOne()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(Services.Club.JoinClub("TORQ"));
        visit.Game.Run(ClubScreen.OpenClub());
        visit.Wait<ClubScreen>();
        ClubScreen.Screen.Presenter.OnTabSelected(ClubScreenTab.Members);
        visit.Until(static () => ClubScreen.Screen.Presenter.Model.ClubMembersModel.MembersDetails.Count > 1);
        visit.Press(Key.Escape);
        visit.Wait<ScreenA>();
        visit.Game.Run(Services.Club.LeaveClub());
        visit.Game.Time.Advance(TimeSpan.FromDays(2));
        visit.Game.Run(Services.Club.JoinClub("NUTS"));

        visit.Game.Link.OnCall = static _ => Fault.Delayed;
        ClubScreen.OpenClub().Forget();
        HashSet<string> members = [];
        visit.Until(() =>
        {
            if (ClubScreen.Screen.IsActive) members.UnionWith(ClubScreen.Screen.Object.GetAllBelow<ClubMemberItemView>().Where(static row => row.Object.ActiveInHierarchy).SelectMany(static row => row.Object.GetAllBelow<Label>()).Select(static label => label.Text));
            return members.Contains("Sara Quist");
        });
        Assert.DoesNotContain("Ines Park", members);
    }

    /// <summary>The buttons of the form would come back while it fades out.</summary>
    [Fact]
    public void TheFormOfAClubStaysAsItIsWhileItCloses()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(Services.Club.CreateClub("Night Shift", "NSHFT", "We never sleep", "emblem_01_cat"));
        visit.Game.Run(ClubScreen.OpenClub());
        visit.Wait<ClubScreen>();
        visit.Game.Run(ClubEditScreen.Open(Services.Club.CurrentClubDetails!, null));
        visit.Wait<ClubEditScreen>();
        using var recorder = new PageRecorder();
        ClubEditScreen.Screen.View!.Description.Field.Text = "We do sleep";
        visit.Press(ClubEditScreen.Screen.Object.GetAllBelow<Button>().First(static button => button.Object.Name == "save"));
        visit.Wait<ClubScreen>();
        visit.Game.Run(1);
        Assert.Empty(recorder.Faults);
        Assert.Equal("We do sleep", Services.Club.CurrentClubDetails!.Description);
    }

    [Theory, InlineData(Key.Return), InlineData(Key.Escape)]
    public void TheFocusReturnsToTheFormAfterTheEmblems(Key key)
    {
        using var visit = new SocialVisit();
        visit.Game.Run(Services.Club.CreateClub("Night Shift", "NSHFT", "We never sleep", "emblem_01_cat"));
        visit.Game.Run(ClubEditScreen.Open(Services.Club.CurrentClubDetails!, null));
        visit.Wait<ClubEditScreen>();
        var change = ClubEditScreen.Screen.Object.GetAllBelow<Button>().First(static button => button.Object.Name == "change");
        visit.Press(change);
        Assert.True(ClubEditScreen.Screen.View!.ClubLogoSelector.IsOpen);
        visit.Press(key);
        visit.Game.Run(1);
        Assert.Same(change, UserInterface.Current.Selected);
    }

    /// <summary>Its members race, and others join it.</summary>
    [Fact]
    public void AClubHasTheSameFiguresOnAllPages()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(Services.Club.CreateClub("Night Shift", "NSHFT", "We never sleep", "emblem_01_cat"));
        visit.Game.Time.Advance(TimeSpan.FromDays(6));
        visit.Game.Run(ClubScreen.OpenClub());
        visit.Wait<ClubScreen>();
        var card = ClubScreen.Screen.View!.Object.GetBelow<ClubCard>()!;
        visit.Until(() => card.Members.Number == "7");

        ClubScreen.Screen.Presenter.OnShowInfo();
        visit.Wait<ClubInfoPopup>();
        var shown = ClubInfoPopup.Screen.Presenter.Model.ClubDetails!;
        visit.Game.Run(ClubLeaderboardScreen.Open());
        var board = ClubLeaderboardScreen.GetPresenter().Model;
        visit.Until(() => board.Items.Count > 0);
        Assert.Equal((7, board.Items.Single(club => club.Type == ClubLeaderboardItemType.PlayerItem).Points), (shown.MembersCount, shown.Points));
    }

    [Fact]
    public void TheInformationOfAClubIsCurrentAlsoIfItsPageWasOpenWhenTheSeasonEnded()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(Services.Club.CreateClub("Night Shift", "NSHFT", "We never sleep", "emblem_01_cat"));
        visit.Game.Time.Advance(new DateTime(2026, 2, 1, 23, 0, 0, DateTimeKind.Utc) - visit.Game.Time.Now);
        visit.Game.Run(ClubScreen.OpenClub());
        visit.Wait<ClubScreen>();
        visit.Until(static () => Services.Club.CurrentClubDetails!.Points > 0);
        visit.Game.Time.Advance(TimeSpan.FromHours(1));
        ClubScreen.Screen.Presenter.OnShowInfo();
        visit.Wait<ClubInfoPopup>();
        visit.Game.Run(1);
        Assert.Equal(0, ClubInfoPopup.Screen.Presenter.Model.ClubDetails!.Points);
    }

    [Fact]
    public void ClubsAreOnlyRankedByTheirPresentWorkshops()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(Services.Club.CreateClub("Night Shift", "NSHFT", "We never sleep", "emblem_01_cat"));
        BuyWorkshop(visit);
        visit.Game.Run(Services.NftInventory.Update());
        var presenter = ClubLeaderboardScreen.GetPresenter();
        Assert.Equal(0, Count());

        presenter.OnShowClubPointsLeaderboard(true);
        visit.Game.Run(ClubLeaderboardScreen.Close());
        var item = Services.NftInventory.Items!.First(WorkshopData.IsWorkshop);
        visit.Game.Run(Services.Club.ClubWorkshopService.InstallNftWorkshop(item.InventoryItemId!, item.ItemId!));
        Assert.Equal(1, Count());

        int Count()
        {
            visit.Game.Run(ClubLeaderboardScreen.Open());
            visit.Until(() => presenter.Model.Items.Count > 0);
            presenter.OnShowWorkshopLeaderboard(true);
            visit.Until(() => presenter.Model is { Board: ClubLeaderboardType.Workshops, Items.Count: > 0 });
            return presenter.Model.Items.Single(club => club.Type == ClubLeaderboardItemType.PlayerItem).Points;
        }
    }

    /// <summary>
    /// Each club needs a request, and the back end answers one at a time. On a slow connection, the next race of a player who has left would
    /// have to wait for all of them.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void TheWorkshopsOfAllClubsAreCountedOnceAndOnlyForAPlayerWhoStays(bool leaves)
    {
        using var visit = new SocialVisit();
        visit.Game.Run(ClubLeaderboardScreen.Open());
        var presenter = ClubLeaderboardScreen.GetPresenter();
        visit.Until(() => presenter.Model is { IsLoading: false, Items.Count: > 0 });
        var calls = 0;
        visit.Game.Link.OnCall = _ =>
        {
            calls++;
            return leaves ? Fault.Delayed : Fault.None;
        };
        presenter.OnShowWorkshopLeaderboard(true);
        if (leaves)
        {
            visit.Until(() => calls == 2);
            visit.Game.Run(ClubLeaderboardScreen.Close());
            var before = calls;
            visit.Game.Run(5);
            Assert.Equal(before, calls);
            return;
        }
        visit.Game.Step();
        presenter.OnShowClubPointsLeaderboard(true); // and back
        presenter.OnShowWorkshopLeaderboard(true);
        visit.Until(() => presenter.Model is { Board: ClubLeaderboardType.Workshops, IsLoading: false, Items.Count: > 0 });
        Assert.Equal(1 + presenter.Model.Items.Count, calls);
    }

    [Fact]
    public void NothingIsSaidAboutTheWorkshopsOfAClubBeforeTheyAreLoaded()
    {
        using var visit = new SocialVisit();
        Assert.True(visit.Game.Run(Services.Club.JoinClub("ROYAL")));
        visit.Game.Link.OnCall = static _ => Fault.Delayed;
        HashSet<string> origins = [], counts = [];
        ClubScreen.OpenWorkshops().Forget();
        visit.Until(() =>
        {
            if (Screens.CurrentScreen is not ClubScreen { IsActive: true, View: { } view }) return false;
            counts.UnionWith(view.Object.GetBelow<ClubCard>()!.Object.GetAllBelow<NumberLabel>().Where(static figure => figure.Caption == "lbl_workshops".Localize()).Select(static figure => figure.Number));
            origins.UnionWith(view.WorkshopsView.Object.GetAllBelow<ClubWorkshopItem>().Where(static item => item.Owner.Object.ActiveInHierarchy).Select(static item => item.Owner.Text));
            return origins.Contains("lbl_club_from".Localize("Tomas Reyl"));
        });
        Assert.DoesNotContain("lbl_club_from_you".Localize(), origins);
        Assert.DoesNotContain("0", counts);
    }

    [Fact]
    public void AClubWhoseChatIsLoadingDoesNotLookSilent()
    {
        using var games = new TwoGames();
        games.Ann.Do(static () => Services.Club.CreateClub("Night Shift", "NSHFT", "We never sleep", "emblem_01_cat"));
        games.Until(static () => Services.Club.Exist, static () => true);
        games.Ann.Do(static () => ClubScreenPresenter.SendMessage("Anybody here?"));
        games.Until(static () => Services.Club.ClubChatService.Messages.Count == 1, static () => true);

        games.Ben.Visit.Game.Link.OnCall = static _ => Fault.Delayed;
        games.Ben.Do(static () => ClubJoinCreateScreen.GetPresenter().JoinClubTask("NSHFT"));
        var looksSilent = false;
        games.Until(static () => true, () =>
        {
            if (Screens.CurrentScreen is not ClubScreen { IsActive: true, View.Hall: { } hall }) return false;
            looksSilent |= hall.Object.GetAllBelow<Label>().Any(static label => label.Object.ActiveInHierarchy && label.Text == "lbl_club_hello".Localize("Night Shift"));
            return hall.Object.GetBelow<ChatItemView>().Exists();
        });
        Assert.False(looksSilent);
    }

    /// <summary>For example after a lost answer.</summary>
    [Fact]
    public void ASilentChatStaysAsItIsWhileThePlayerIsReloaded()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(Services.Club.CreateClub("Night Shift", "NSHFT", "We never sleep", "emblem_01_cat"));
        visit.Game.Run(ClubScreen.OpenClub());
        visit.Wait<ClubScreen>();
        var hello = ClubScreen.Screen.View!.Hall.Object.GetAllBelow<Label>().First(static label => label.Text == "lbl_club_hello".Localize("Night Shift"));
        visit.Until(() => hello.Object.ActiveInHierarchy);
        visit.Game.Link.OnCall = static _ => Fault.Delayed;
        Services.User.ReloadUser().Forget();
        for (var i = 0; i < 180; i++)
        {
            visit.Game.Step();
            Assert.True(hello.Object.ActiveInHierarchy);
        }
    }

    [Fact]
    public void ABayOfTheClubIsFreeWhenTheCarOfAnotherMemberIsDone()
    {
        using var games = new TwoGames();
        games.Ann.Do(static () => Services.Club.CreateClub("Night Shift", "NSHFT", "We never sleep", "emblem_01_cat"));
        games.Until(static () => Services.Club.Exist, static () => true);
        games.Ben.Do(static () => Services.Club.JoinClub("NSHFT"));
        games.Until(static () => true, static () => Services.Club.ClubWorkshopService.CarSlots is not null);
        games.Ann.Do(static () => ClubWorkshopScreen.Open());
        games.Until(static () => TakenBays() == 0, static () => true); // on a busy machine, the page would open only after the job
        games.Ben.Do(static () => Services.User.CurrentCar is { } car ? Services.Club.ClubWorkshopService.StartCustomization(car.Id, car.State.Customization with { SmokeColor = "#FF0000FF" }) : null);
        games.Until(static () => true, static () => Services.User.CurrentCar!.State.CustomizationState.IsInstalling());

        games.Ann.Do(static () => ClubWorkshopScreenPresenter.LoadWorkshop());
        games.Until(static () => TakenBays() == 1, static () => true);
        games.Ann.Visit.Game.Time.Advance(games.Ben.Do(static () => Services.User.CurrentCar!.State.CustomizationState.InstallationDuration));
        games.Until(static () => TakenBays() == 0, static () => true);

        static float? TakenBays() => (Screens.CurrentScreen as ClubWorkshopScreen)?.Object.GetAllBelow<ClubBaysRow>().FirstOrDefault(static row => row.Type == WorkshopSlotType.Customization)?.Object.GetBelow<Marks>()?.Lit;
    }

    [Fact]
    public void RemovingAMemberTwiceIsNoError()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(Services.Club.CreateClub("Night Shift", "NSHFT", "We never sleep", "emblem_01_cat"));
        visit.Game.Time.Advance(TimeSpan.FromDays(3));
        visit.Game.Run(ClubScreen.OpenClub());
        visit.Wait<ClubScreen>();
        var (presenter, model) = (ClubScreen.Screen.Presenter, ClubScreen.Screen.Presenter.Model.ClubMembersModel);
        visit.Until(() => model.MembersDetails.Count == 4);
        var driver = model.MembersDetails[1];
        visit.Game.Link.IsStalled = true;
        for (var i = 0; i < 2; i++)
        {
            presenter.OnDeletePlayer(driver.Name!, driver.Id!);
            visit.Wait<ClubExitConfirmPopup>();
            visit.Press(ClubExitConfirmPopup.Screen.View!.ConfirmButton);
            visit.Wait<ClubScreen>();
        }
        visit.Game.Link.IsStalled = false;
        visit.Until(() => model.MembersDetails.Count == 3);
        visit.Game.Run(2);
        Assert.IsType<ClubScreen>(Screens.CurrentScreen);
    }

    /// <summary>The back end only lists the best clubs.</summary>
    [Fact]
    public void AClubBelowTheBestHasNoPlace()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(Services.Club.CreateClub("Night Shift", "NSHFT", "We never sleep", "emblem_01_cat"));
        visit.Game.Link.Answers["SearchClubCall"] = """{"ClubDetails":[{"Name":"Torque Union","Tag":"TORQ","OwnerId":"","Icon":"","Description":"","Points":900}]}""";
        visit.Game.Run(ClubLeaderboardScreen.Open());
        var model = ClubLeaderboardScreen.GetPresenter().Model;
        visit.Until(() => model.Items.Count == 2);
        Assert.Equal([("Torque Union", 1), ("Night Shift", 0)], model.Items.Select(static club => (club.ClubName, club.Rank)));
    }

    [Fact]
    public void ASearchDoesNotDenyAFullClub()
    {
        using var visit = new SocialVisit();
        visit.Game.Link.Answers["SearchClubCall"] = $$"""{"ClubDetails":[{"Name":"Torque Union","Tag":"TORQ","OwnerId":"","Icon":"","Description":"","MembersCount":{{ClubData.MaxMembers}}}]}""";
        visit.Game.Run(ClubScreen.OpenClub());
        var page = ClubJoinCreateScreen.Screen;
        page.Presenter.OnOnlyAvailableSettingToggled(true);
        page.Presenter.OnSearchClubs("torque");
        visit.Until(() => Shows("lbl_clubs_full".Localize()));
        Assert.False(Shows("lbl_clubs_none".Localize("torque")));

        bool Shows(string text) => page.Object.GetBelow<ClubsListView>()!.Object.GetAllBelow<Label>().Any(label => label.Object.ActiveInHierarchy && label.Text == text);
    }

    [Fact]
    public void AClubIsFoundByItsTagAsItIsShown()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(ClubScreen.OpenClub());
        var page = ClubJoinCreateScreen.Screen;
        page.Presenter.OnSearchClubs("#torq");
        visit.Until(() => page.Presenter.Model is { SearchQuery: "#torq", IsLoading: false });
        Assert.Equal("TORQ", page.Presenter.Model.SelectedClubDetails?.ClubDetails.Tag);
    }

    [Fact]
    public void ALateAnswerDoesNotFollowThePlayerOutOfTheClub()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(Services.Club.CreateClub("Night Shift", "NSHFT", "We never sleep", "emblem_01_cat"));
        visit.Game.Run(ClubScreen.OpenClub());
        visit.Wait<ClubScreen>();
        visit.Game.Link.IsStalled = true;
        ClubScreen.Screen.Presenter.OnSelectWorkshop();
        visit.Press(Key.Escape);
        visit.Wait<ScreenA>();
        visit.Game.Link.IsStalled = false;
        visit.Game.Run(3);
        Assert.IsType<ScreenA>(Screens.CurrentScreen);
    }

    /// <summary>In a large club, the button to confirm appears where the one to remove a member was pressed.</summary>
    [Fact]
    public void ADoubleClickDoesNotLeaveTheClub()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(Services.Club.CreateClub("Night Shift", "NSHFT", "We never sleep", "emblem_01_cat"));
        visit.Game.Run(ClubScreen.OpenClub());
        visit.Wait<ClubScreen>();
        ClubScreen.Screen.View!.TabOf(ClubScreenTab.Members).IsOn = true;
        visit.Until(static () => ClubScreen.Screen.Object.GetBelow<ClubMemberItemView>().Exists());
        var row = ClubScreen.Screen.Object.GetBelow<ClubMemberItemView>()!.Object;
        visit.Press(row.GetAllBelow<Button>().Last());
        visit.Game.Run(1);
        visit.Press(row.GetBelow<MemberItemMenu>()!.Entry);
        visit.Wait<ClubExitConfirmPopup>();
        UserInterface.Current.Select(ClubExitConfirmPopup.Screen.View!.ConfirmButton);
        visit.Press(Key.Return);
        visit.Game.Run(1);
        Assert.IsType<ClubExitConfirmPopup>(Screens.CurrentScreen);
    }

    /// <summary>In the lower half of the list, the button to join appears where the club was pressed.</summary>
    [Fact]
    public void ADoubleClickOnAClubDoesNotJoinIt()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(ClubScreen.OpenClub());
        var clubs = ClubJoinCreateScreen.GetPresenter();
        visit.Until(() => clubs.Model.AvailableClubs.Count > 0);
        visit.Wait<ClubJoinCreateScreen>();
        visit.Press(ClubJoinCreateScreen.Screen.Object.GetBelow<ClubsListItemView>()!.Button);
        visit.Wait<ClubInfoPopup>();
        UserInterface.Current.Select(ClubInfoPopup.Screen.View!.JoinButton);
        visit.Press(Key.Return);
        visit.Game.Run(1);
        Assert.IsType<ClubInfoPopup>(Screens.CurrentScreen);
    }

    /// <summary>With a gamepad, the form opens with suggested texts, and with the button that pays selected.</summary>
    [Fact]
    public void ADoublePressOnAGamepadDoesNotPayForAClub()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(ClubScreen.OpenClub());
        visit.Wait<ClubJoinCreateScreen>();
        for (var press = 0; press < 2; press++)
        {
            foreach (var kind in (InputKind[])[InputKind.PadDown, InputKind.PadUp])
            {
                Input.Feed(new(kind) { PadButton = PadButton.South });
                visit.Game.Step();
            }
            visit.Wait<CreateClubPopup>();
        }
        visit.Game.Run(1);
        Assert.IsType<CreateClubPopup>(Screens.CurrentScreen);
    }

    /// <summary>On a slow connection, the page to choose from opens late.</summary>
    [Fact]
    public void AWorkshopIsInstalledAndRemovedOnceAlsoAfterTwoPresses()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(Services.Club.CreateClub("Night Shift", "NSHFT", "We never sleep", "emblem_01_cat"));
        BuyWorkshop(visit);
        visit.Game.Run(ClubScreen.OpenWorkshops());
        visit.Wait<ClubScreen>();
        for (var i = 0; i < 2; i++) ClubScreen.Screen.Presenter.OnSelectWorkshop();
        visit.Wait<NFTInventoryScreen>();
        visit.Press(NFTInventoryScreen.Screen.View!.Workshops.InstallWorkshopButton);
        visit.Until(static () => Services.Club.ClubWorkshopService.NftSlots!.Any(static slot => !slot.IsEmpty));
        visit.Game.Run(2);
        Assert.IsType<ClubScreen>(Screens.CurrentScreen); // and no message that it failed

        var presenter = ClubScreen.Screen.Presenter;
        var place = presenter.Model.ClubWorkshopsModel.Items[0] with { IsManager = true };
        visit.Game.Link.IsStalled = true;
        presenter.OnUninstallWorkshop(place);
        visit.Wait<ConfirmPopup>();
        visit.Press(ConfirmPopup.Screen.View!.ConfirmButton);
        visit.Wait<ClubScreen>();
        presenter.OnUninstallWorkshop(place);
        visit.Game.Run(1);
        Assert.IsType<ClubScreen>(Screens.CurrentScreen);
    }

    /// <summary>Its place stays closed for a day.</summary>
    [Fact]
    public void AQuickPressDoesNotTakeAWorkshopOutOfTheClub()
    {
        using var visit = new SocialVisit();
        Assert.True(visit.Game.Run(Services.Club.JoinClub("TORQ")));
        visit.Game.Run(ClubScreen.OpenWorkshops());
        visit.Wait<ClubScreen>();
        var presenter = ClubScreen.Screen.Presenter;
        visit.Until(() => presenter.Model.ClubWorkshopsModel.Items is [{ Workshop: not null }, ..]);
        var calls = 0;
        visit.Game.Link.OnCall = _ =>
        {
            calls++;
            return Fault.None;
        };
        presenter.OnUninstallWorkshop(presenter.Model.ClubWorkshopsModel.Items[0] with { IsManager = true });
        visit.Wait<ConfirmPopup>();
        visit.Press(Key.Return);
        visit.Wait<ClubScreen>();
        Assert.Equal(0, calls);
    }

    /// <summary>The player is told about the connection instead.</summary>
    [Fact]
    public void AWorkshopWhoseInstallationIsNotConfirmedWasNotRefused()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(Services.Club.CreateClub("Night Shift", "NSHFT", "We never sleep", "emblem_01_cat"));
        BuyWorkshop(visit);
        visit.Game.Run(ClubScreen.OpenWorkshops());
        visit.Wait<ClubScreen>();
        var presenter = ClubScreen.Screen.Presenter;
        presenter.OnSelectWorkshop();
        visit.Wait<NFTInventoryScreen>();
        visit.Game.Link.OnCall = static _ => Fault.ResponseLost;
        visit.Press(NFTInventoryScreen.Screen.View!.Workshops.InstallWorkshopButton);
        for (var frame = 0; frame < 120; frame++)
        {
            visit.Game.Step();
            Assert.False(InfoPopup.Screen.IsActive);
        }
        visit.Game.Link.OnCall = static _ => Fault.None;
        presenter.OnUpdateWorkshops();
        visit.Until(() => presenter.Model.ClubWorkshopsModel.UsedSlots == 1);
    }

    /// <summary>They are told about the connection. The club may have been created, or the player may have left it.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void APlayerWithoutAConnectionIsNotRefused(bool isLeaving)
    {
        using var visit = new SocialVisit();
        if (isLeaving) visit.Game.Run(Services.Club.JoinClub("TORQ"));
        visit.Game.Run(ClubScreen.OpenClub());
        if (!isLeaving)
        {
            visit.Game.Run(CreateClubPopup.Open(ClubJoinCreateScreen.GetPresenter()));
            var form = CreateClubPopup.Screen;
            (form.ClubName.Field.Text, form.ClubTag.Field.Text, form.ClubDescription.Field.Text) = ("Night Shift", "NSHFT", "We never sleep");
            visit.Until(() => form.CreateButton.IsUsable && Screens.IsInputEnabled);
        }
        else
        {
            visit.Wait<ClubScreen>();
            ClubScreen.Screen.Presenter.OnQuitClub();
            visit.Wait<ClubExitConfirmPopup>();
        }
        var calls = 0;
        visit.Game.Link.OnCall = _ => calls++ == 0 ? Fault.None : Fault.ResponseLost; // the first one only prepares the change
        visit.Press(isLeaving ? ClubExitConfirmPopup.Screen.View!.ConfirmButton : CreateClubPopup.Screen.CreateButton);
        for (var frame = 0; frame < 180; frame++)
        {
            visit.Game.Step();
            Assert.False(InfoPopup.Screen.IsActive);
        }
        Assert.True(calls > 1);
    }

    /// <summary>They are told about the connection. The club may have room.</summary>
    [Fact]
    public void APlayerWhoCannotReachAClubIsNotRefused()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(ClubScreen.OpenClub());
        visit.Wait<ClubJoinCreateScreen>();
        visit.Game.Link.OnCall = static _ => Fault.Lost;
        var joining = ClubJoinCreateScreen.Screen.Presenter.JoinClubTask("TORQ");
        visit.Until(() => joining.IsCompleted);
        visit.Game.Run(.5);
        Assert.False(InfoPopup.Screen.IsActive);
    }

    /// <returns>The workshop's id in the player's inventory.</returns>
    private static string BuyAndInstallWorkshop(SocialVisit visit)
    {
        BuyWorkshop(visit);
        visit.Game.Run(Services.NftInventory.Update());
        var item = Services.NftInventory.Items!.First(static item => WorkshopData.IsWorkshop(item) && !item.Locked);
        Assert.Equal(NftWorkshopInstallResult.Installed, visit.Game.Run(Services.Club.ClubWorkshopService.InstallNftWorkshop(item.InventoryItemId!, item.ItemId!)));
        return item.InventoryItemId!;
    }

    private static void BuyWorkshop(SocialVisit visit)
    {
        var shop = visit.Game.Run(Services.ShopService.GetRegularShop("club"))!;
        var offer = shop.CurrentTab!.Items!.First(item => item.Name == "shop_club_bay_1");
        Assert.NotNull(visit.Game.Run(Services.ShopService.BuyForVirtualCurrency("club", offer.ShopEntityId!, ShopItemType.Item)));
    }

    /// <summary>The home page marks the club for new messages in its chat, but the club opens with the tab that was open last.</summary>
    [Fact]
    public void TheTabOfTheChatIsMarkedWhileItHasNewMessages()
    {
        using var games = new TwoGames();
        LetBenJoinAnnsClub(games);
        games.Ben.Do(ClubScreen.OpenClub);
        games.Until(static () => true, static () => ClubScreen.GetPresenter().Model.ClubHallModel.IsEmpty);
        games.Ben.Do(static () =>
        {
            Services.Settings.TimeChatMessage = 0; // the tests share these settings
            return ClubScreen.Screen.View!.TabOf(ClubScreenTab.Members).IsOn = true;
        });
        games.Until(static () => true, static () => !ClubScreen.Screen.View!.NewMessages.ActiveInHierarchy);
        games.Ann.Do(static () => ClubScreenPresenter.SendMessage("Hello"));
        games.Until(static () => true, static () => ClubScreen.Screen.View!.NewMessages.ActiveInHierarchy);
        games.Ben.Do(static () => ClubScreen.Screen.View!.TabOf(ClubScreenTab.Hall).IsOn = true);
        games.Until(static () => true, static () => !ClubScreen.Screen.View!.NewMessages.ActiveInHierarchy && !Services.Club.ClubChatService.HasNewMessages);
    }

    [Fact]
    public void AClubThatHasClosedLeavesTheListWhenThePlayerCannotJoinIt()
    {
        using var games = new TwoGames();
        games.Ann.Do(static () => Services.Club.CreateClub("Night Shift", "NSHFT", "We never sleep", "emblem_01_cat"));
        games.Until(static () => Services.Club.Exist, static () => true);
        games.Ben.Do(ClubScreen.OpenClub);
        games.Until(static () => true, static () => Screens.CurrentScreen is ClubJoinCreateScreen { IsActive: true });
        games.Ben.Do(static () =>
        {
            ClubJoinCreateScreen.GetPresenter().OnSearchClubs("NSHFT");
            return true;
        });
        games.Until(static () => true, static () => IsListed());
        games.Ann.Do(static () => Services.Club.LeaveClub());
        games.Until(static () => !Services.Club.Exist, static () => true);
        games.Ben.Do(static () => ClubJoinCreateScreen.GetPresenter().JoinClubTask("NSHFT"));
        games.Until(static () => true, static () => !IsListed());

        static bool IsListed() => ClubJoinCreateScreen.GetPresenter().Model.AvailableClubs.Any(static club => club.ClubDetails.Tag == "NSHFT");
    }

    [Fact]
    public void ThePlayersOwnMessageIsShownAlsoIfTheyWereReadingOlderOnes()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(Services.Club.JoinClub("TORQ"));
        visit.Game.Run(ClubScreen.OpenClub());
        visit.Wait<ClubScreen>();
        for (var i = 0; i < 10; i++)
        {
            Assert.True(visit.Game.Run(ClubScreenPresenter.SendMessage($"{i}")));
            visit.Game.Run(1);
        }
        var hall = ClubScreen.Screen.View!.Hall;
        var list = hall.Object.GetBelow<ScrollView>()!;
        list.Position = System.Numerics.Vector2.One;
        visit.Game.Run(1);
        Assert.False(list.IsAtBottom);
        hall.InputField.Focus();
        visit.Type("Hello");
        visit.Press(Key.Return);
        visit.Until(() => hall.Object.GetAllBelow<ChatItemView>().Any(static row => row.Text.Text == "Hello"));
        visit.Game.Run(1);
        Assert.True(list.IsAtBottom);
    }

    /// <returns>Ben's player id.</returns>
    private static string LetBenJoinAnnsClub(TwoGames games)
    {
        games.Ann.Do(static () => Services.Club.CreateClub("Night Shift", "NSHFT", "We never sleep", "emblem_01_cat"));
        games.Until(static () => Services.Club.Exist, static () => true);
        games.Ben.Do(static () => Services.Club.JoinClub("NSHFT"));
        games.Until(static () => true, static () => Services.Club.Exist);
        return games.Ben.Do(static () => Services.User.Game.PlayerId);
    }
}
