using Newtonsoft.Json.Linq;
using QVX.BackEnd;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Calls.Orvane;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Data.Club;
using QVX.Cloud.Shared.Data.Club.Call;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Workshop;
using QVX.Cloud.Shared.Workshop.Call;
using QVX.SerializationData.Items;
using Server.Remote.Calls;
using Server.Remote.Calls.YK.Services;

namespace QVX.Tests;

public sealed class ClubTests : IDisposable
{
    private readonly TestBackEnd _city = new();

    public void Dispose() => _city.Dispose();

    [Fact]
    public void AClubCanBeCreatedAndJoinedAndEndsWhenItsOwnerLeaves()
    {
        var (ann, ben) = (Member("Ann"), Member("Ben"));
        var wish = new ClubDetails { Name = "Night Owls", Tag = "owls", Description = "We race late.", Icon = "emblem_01_cat" };
        Assert.Null(ben.Call(new CreateClubCall(new ClubDetails { Name = "Torque Union", Tag = "TU", Icon = wish.Icon })).ClubDetails); // the name is taken
        var club = ann.Call(new CreateClubCall(wish)).ClubDetails!;
        Assert.Equal(("OWLS", ann.Id, 1), (club.Tag, club.OwnerId, club.MembersCount));
        ann.AssertInSync();

        Assert.Equal(ClubRole.Member, ben.Call(new JoinClubCall("OWLS")).ClubMemberDetails!.Role);
        Assert.Null(ben.Call(new JoinClubCall("TORQ")).ClubDetails);
        Assert.Equal(["Ann", "Ben"], ben.Call(new FetchClubMembersCall("OWLS")).Members!.Select(member => member.Name));
        Assert.Contains(ben.Call(new SearchClubCall("owl", "")).ClubDetails!, found => found.Tag == "OWLS");
        var all = ben.Call(new SearchClubCall("", "")).ClubDetails!;
        Assert.Equal(_city.City.Clubs.Count + 1, all.Count);
        Assert.Equal(all.Select(found => found.Points).OrderDescending(), all.Select(found => found.Points));
        Assert.False(ben.Call(new KickFromClubCall(ann.Id)).Success);

        // The city's drivers join over time, and leave their old clubs.
        _city.Time.Advance(TimeSpan.FromSeconds(10)); // saves the members who have joined
        _city.Time.Sleep(TimeSpan.FromDays(10));
        _city.Restart();
        (ann, ben) = (TestClient.SignedIn(_city, ann.InternalId), TestClient.SignedIn(_city, ben.InternalId));
        var members = ann.Call(new FetchClubMembersCall("OWLS")).Members!;
        Assert.Equal(8, members.Count);
        Assert.All(_city.City.Clubs, other => Assert.DoesNotContain(ann.Call(new FetchClubMembersCall(other.Tag)).Members!, member => members.Exists(own => own.Id == member.Id)));

        Assert.True(ann.Call(new LeaveClubCall()).Success);
        ben.ApplyEvents();
        Assert.Contains(ben.ReceivedEvents, evt => evt is KickedFromClubEvent);
        Assert.NotNull(ben.Call(new JoinClubCall("TORQ")).ClubDetails); // he is still a member
        Assert.True(ben.Call(new LeaveClubCall()).Success);
        var without = ben.Call(new FetchPlayerClubCall());
        Assert.Equal((null, ClubRole.None), (without.ClubDetails, without.ClubMemberDetails!.Role));
        Assert.Null(ben.Call(new JoinClubCall("TORQ")).ClubDetails); // now he has to wait
        _city.Time.Sleep(TimeSpan.FromDays(2));
        Assert.NotNull(ben.Call(new JoinClubCall("TORQ")).ClubDetails);
    }

    /// <summary>The Return key adds them while the player writes it.</summary>
    [Fact]
    public void TheDescriptionOfAClubMayHaveLineBreaks()
    {
        var club = Member("Ann").Call(new CreateClubCall(new ClubDetails { Name = "Night Owls", Tag = "OWLS", Description = "We race late.\nJoin us!", Icon = "emblem_01_cat" })).ClubDetails!;
        Assert.Equal("We race late. Join us!", club.Description);
    }

    [Fact]
    public void AnEmojiCountsAsOneCharacterAsInTheInputFields()
    {
        var ann = Member("Ann");
        var (flags, icon) = (string.Concat(Enumerable.Repeat("🏁", 20)), "emblem_01_cat");
        Assert.Null(ann.Call(new CreateClubCall(new ClubDetails { Name = "A" + flags, Tag = "OWLS", Icon = icon })).ClubDetails);
        Assert.Equal(flags, ann.Call(new CreateClubCall(new ClubDetails { Name = flags, Tag = "OWLS", Icon = icon })).ClubDetails?.Name);

        var message = string.Concat(Enumerable.Repeat(flags, 25));
        ann.Call(new SendMessageToChatCall { PlayerId = ann.Id, ChatRoomId = "OWLS", MessageText = message });
        Assert.Equal(message, ann.Call(new GetChatMessagesCall { ChatRoomId = "OWLS" }).Messages!.Single().Text);
    }

    /// <summary>Anybody can join a club at once, so removing a member would have no effect if they could come straight back.</summary>
    [Fact]
    public void ARemovedMemberCanJoinAnotherClubAtOnceButNotTheSameOne()
    {
        var (ann, ben) = (Member("Ann"), Member("Ben"));
        ann.Call(new CreateClubCall(new ClubDetails { Name = "Night Owls", Tag = "OWLS", Description = "We race late.", Icon = "emblem_01_cat" }));
        Assert.NotNull(ben.Call(new JoinClubCall("OWLS")).ClubDetails);
        Assert.True(ann.Call(new KickFromClubCall(ben.Id)).Success);

        Assert.Null(ben.Call(new JoinClubCall("OWLS")).ClubDetails);
        Assert.NotNull(ben.Call(new JoinClubCall("TORQ")).ClubDetails);
        Assert.True(ben.Call(new LeaveClubCall()).Success);
        _city.Time.Sleep(TimeSpan.FromDays(2));
        Assert.NotNull(ben.Call(new JoinClubCall("OWLS")).ClubDetails);
    }

    [Fact]
    public void AMemberRemovedWhileTheDiskIsFullIsNotifiedLater()
    {
        var files = new CrashingFolder();
        using var city = new TestBackEnd(files);
        var (ann, ben) = (Member("Ann", city), Member("Ben", city));
        ann.Call(new CreateClubCall(new ClubDetails { Name = "Night Owls", Tag = "OWLS", Icon = "emblem_01_cat" }));
        Assert.NotNull(ben.Call(new JoinClubCall("OWLS")).ClubDetails);
        files.OperationsUntilCrash = 0;
        Assert.True(ann.Call(new KickFromClubCall(ben.Id)).Success);
        files.OperationsUntilCrash = null;

        city.Time.Advance(TimeSpan.FromSeconds(10));
        ben.ApplyEvents();
        Assert.Contains(ben.ReceivedEvents, evt => evt is KickedFromClubEvent);
    }

    [Fact]
    public void ACreatedClubIsPaidForOnceWhereverTheBackEndCrashes()
    {
        var files = new CrashingFolder();
        for (var (life, isFounded) = (0, false); !isFounded; life++)
        {
            using var city = new TestBackEnd(files);
            var (ann, ben) = (Member("Ann", city), Member("Ben", city));
            ben.Call(new JoinClubCall("TORQ"));
            var club = new CreateClubCall(new ClubDetails { Name = $"Owls {life}", Tag = $"OWL{life}", Icon = "emblem_01_cat" });
            Assert.NotNull(ann.Call(club).ClubDetails); // she has paid for an earlier one, which no longer exists
            Assert.True(ann.Call(new LeaveClubCall()).Success);
            city.Time.Advance(TimeSpan.FromDays(2));
            ann.Load();
            var money = ann.Game.Inventory.GetAmount(TestBackEnd.Rules.GetItem("soft")!);
            files.OperationsUntilCrash = life;
            var error = Record.Exception(() => ann.Call(club));
            files.OperationsUntilCrash = null;
            Assert.Equal("TORQ", city.Core.Clubs.FindTagOf(ben.Id)); // data that is not yet saved survives another player's failed write

            city.Restart();
            var again = TestClient.SignedIn(city, ann.InternalId);
            var isOwner = again.Call(new FetchPlayerClubCall()).ClubDetails is not null;
            var paid = money - again.Game.Inventory.GetAmount(TestBackEnd.Rules.GetItem("soft")!);
            Assert.Equal(isOwner ? TestBackEnd.Rules.ClubSettings!.CreationCost.GetAmount("soft") : 0, paid);
            isFounded = error is null;
            Assert.True(isOwner || !isFounded);
        }
    }

    [Fact]
    public void MembersCanChatAndNobodyElseReceivesTheirMessages()
    {
        var (ann, ben, stranger) = (Member("Ann"), Member("Ben"), Member("Eve"));
        ann.Call(new JoinClubCall("TORQ"));
        ben.Call(new JoinClubCall("TORQ"));
        var queue = _city.Core.Events.Listen(ben.Call(new ConnectYkServicesCall { ClientId = ben.Id }).QueueUrl!);

        ann.Call(new SendMessageToChatCall { PlayerId = ann.Id, ChatRoomId = "TORQ", MessageText = " Hello " });
        var told = JObject.Parse(Assert.Single(queue.Receive().Result).Body);
        Assert.Equal(("ChatMessage", "Hello"), ((string)told["Type"]!, (string)JObject.Parse((string)told["Payload"]!)["Text"]!));
        Assert.ThrowsAny<Xunit.Sdk.XunitException>(() => ann.Call(new SendMessageToChatCall { PlayerId = ann.Id, ChatRoomId = "TORQ", MessageText = "a" + new string('\n', 400) + "b" }));
        Assert.Single(ben.Call(new GetChatMessagesCall { ChatRoomId = "TORQ" }).Messages!);

        Assert.Empty(stranger.Call(new GetChatMessagesCall { ChatRoomId = "TORQ" }).Messages!);
        stranger.Call(new JoinChatCall { PlayerId = stranger.Id, ChatRoomId = "TORQ" });
        Assert.Empty(stranger.Call(new GetChatMessagesCall { ChatRoomId = "TORQ" }).Messages!);
    }

    /// <summary>The back end stops right after the second club was founded.</summary>
    [Fact]
    public void AClubBeginsWithoutTheChatOfAnEarlierOneOfItsTag()
    {
        var (ann, ben) = (Member("Ann"), Member("Ben"));
        var club = new CreateClubCall(new ClubDetails { Name = "Owls", Tag = "OWL", Icon = "emblem_01_cat" });
        Assert.NotNull(ann.Call(club).ClubDetails);
        ann.Call(new SendMessageToChatCall { PlayerId = ann.Id, ChatRoomId = "OWL", MessageText = "Hello" });
        _city.Time.Advance(TimeSpan.FromSeconds(10));
        Assert.True(ann.Call(new LeaveClubCall()).Success);
        Assert.NotNull(ben.Call(club).ClubDetails);

        _city.Restart();
        Assert.Empty(TestClient.SignedIn(_city, ben.InternalId).Call(new GetChatMessagesCall { ChatRoomId = "OWL" }).Messages!);
    }

    [Fact]
    public void AMembersWorkshopSpeedsUpTheClubsWorkUntilItIsRemoved()
    {
        var ann = Member("Ann");
        ann.BuyCar();
        ann.Call(new CreateClubCall(new ClubDetails { Name = "Night Owls", Tag = "OWLS", Icon = "emblem_01_cat" }));
        Assert.Equal("", ann.Buy("club", ann.FindOffer("club", "shop_club_works_1")).Error);
        var works = Assert.Single(ann.Call(new GetPlayerInventoryCall()).Items!);

        Assert.Equal(NftWorkshopInstallResult.Installed, ann.Call(new InstallNftWorkshopCall(works.InventoryItemId, works.ItemId)).InstallResult);
        Assert.Equal(NftWorkshopInstallResult.Locked, ann.Call(new InstallNftWorkshopCall(works.InventoryItemId, works.ItemId)).InstallResult);
        Assert.True(ann.Call(new GetPlayerInventoryCall()).Items![0].Locked);
        var slots = ann.Call(new FetchClubWorkshopCall("OWLS")).Workshop!.CarSlots.Count;

        _city.Time.Sleep(TimeSpan.FromHours(2));
        Assert.Equal(slots + 8, ann.Call(new FetchClubWorkshopCall("OWLS")).Workshop!.CarSlots.Count);
        var upgrade = ann.Game.Cars[0].State.AllAvailableToInstallUpgrades.First();
        var placed = ann.Call(new StartCarUpgradeCall(ann.Game.Cars[0].Id, upgrade.Name, WorkshopType.ClubWorkshop));
        Assert.Equal(WorkshopSlotPlaceResult.Placed, placed.PlaceResult);
        var time = placed.Slots.Single(slot => slot.HolderId == ann.Game.Cars[0].Id).HoldUntil - _city.Time.Now;
        Assert.Equal(upgrade.InstallDuration.TotalSeconds / 1.35, time.TotalSeconds, 2);
        ann.AssertInSync();

        // A player who was shown the old price is not charged the new one.
        ann.Call(new TimersSkipCall(ann.Game.Cars[0].Id, DebugTimerType.Upgrade, WorkshopType.ClubWorkshop, "", default, 0));
        var next = ann.Game.Cars[0].State.AllAvailableToInstallUpgrades.First();
        Assert.Equal(NftWorkshopEraseResult.Erased, ann.Call(new EraseNftWorkshopCall(works.InventoryItemId, ann.Id)).InstallResult);
        Assert.Equal(WorkshopSlotPlaceResult.PriceRaised, ann.Call(new StartCarUpgradeCall(ann.Game.Cars[0].Id, next.Name, WorkshopType.ClubWorkshop, SeenCost: .95f)).PlaceResult);
        Assert.Equal(WorkshopSlotPlaceResult.Placed, ann.Call(new StartCarUpgradeCall(ann.Game.Cars[0].Id, next.Name, WorkshopType.ClubWorkshop, SeenCost: 1)).PlaceResult);
        _city.Time.Sleep(TimeSpan.FromHours(20));
        Assert.Equal(NftWorkshopEraseResult.Erased, ann.Call(new EraseNftWorkshopCall(works.InventoryItemId, ann.Id)).InstallResult); // does not extend the delay
        _city.Time.Sleep(TimeSpan.FromHours(5));
        Assert.False(ann.Call(new GetPlayerInventoryCall()).Items![0].Locked);
        Assert.Equal(slots, ann.Call(new FetchClubWorkshopCall("OWLS")).Workshop!.CarSlots.Count);
    }

    /// <summary>The game refuses others itself, but a modified client could fill the club's places.</summary>
    [Fact]
    public void OnlyTheOwnerInstallsWorkshops()
    {
        var (ann, ben) = (Member("Ann"), Member("Ben"));
        ann.Call(new CreateClubCall(new ClubDetails { Name = "Night Owls", Tag = "OWLS", Icon = "emblem_01_cat" }));
        ben.Call(new JoinClubCall("OWLS"));
        Assert.Equal((NftWorkshopInstallResult.Installed, NftWorkshopInstallResult.Error), (Install(ann), Install(ben)));

        static NftWorkshopInstallResult Install(TestClient member)
        {
            member.BuyCar();
            Assert.Equal("", member.Buy("club", member.FindOffer("club", "shop_club_works_1")).Error);
            var works = member.Call(new GetPlayerInventoryCall()).Items![0];
            return member.Call(new InstallNftWorkshopCall(works.InventoryItemId, works.ItemId)).InstallResult;
        }
    }

    [Fact]
    public void ABayOfARemovedWorkshopRemainsUntilItsCarIsFinished()
    {
        var ann = Member("Ann");
        ann.BuyCar();
        ann.BuyCar("offer_ravnik_skarn");
        ann.Call(new CreateClubCall(new ClubDetails { Name = "Night Owls", Tag = "OWLS", Icon = "emblem_01_cat" }));
        var bays = Bays().Count;
        ann.Buy("club", ann.FindOffer("club", "shop_club_works_1"));
        var works = ann.Call(new GetPlayerInventoryCall()).Items![0];
        ann.Call(new InstallNftWorkshopCall(works.InventoryItemId, works.ItemId));
        _city.Time.Sleep(TimeSpan.FromHours(2));

        foreach (var car in ann.Game.Cars)
            Assert.Equal(WorkshopSlotPlaceResult.Placed, ann.Call(new StartCarCustomizeCall(car.Id, car.State.Customization, WorkshopType.ClubWorkshop)).PlaceResult);
        ann.Call(new EraseNftWorkshopCall(works.InventoryItemId, ann.Id));
        Assert.All(ann.Game.Cars, car => Assert.Contains(Bays(), bay => bay.HolderId == car.Id));
        _city.Time.Sleep(TimeSpan.FromHours(1));
        Assert.Equal(bays, Bays().Count);

        List<WorkshopSlot> Bays() => ann.Call(new FetchClubWorkshopCall("OWLS")).Workshop!.CarSlots;
    }

    [Theory]
    [InlineData(WorkshopType.UserWorkshop)]
    [InlineData(WorkshopType.ClubWorkshop)]
    public void ACarIsOnlyInOneBayWhereverItWasBefore(WorkshopType next)
    {
        var ann = Member("Ann");
        ann.Call(new JoinClubCall("TORQ"));
        ann.BuyCar();
        ann.BuyCar("offer_ravnik_skarn");
        Upgrade(0, WorkshopType.UserWorkshop);
        Upgrade(1, WorkshopType.UserWorkshop); // uses the second bay
        _city.Time.Sleep(TimeSpan.FromDays(1));

        Upgrade(1, next);
        var bays = ann.Call(new FetchUserWorkshopCall()).Workshop!.CarSlots.Concat(ann.Call(new FetchClubWorkshopCall("TORQ")).Workshop!.CarSlots);
        Assert.Single(bays, bay => bay.HolderId == ann.Game.Cars[1].Id);
        Upgrade(0, WorkshopType.UserWorkshop);

        void Upgrade(int car, WorkshopType workshop) => Assert.Equal(WorkshopSlotPlaceResult.Placed, ann.Call(new StartCarUpgradeCall(
            ann.Game.Cars[car].Id, ann.Game.Cars[car].State.AllAvailableToInstallUpgrades.First().Name, workshop)).PlaceResult);
    }

    [Fact]
    public void ACarWithAJobIsInABayWhereverTheBackEndCrashes()
    {
        var files = new CrashingFolder();
        for (var (life, isSkipped) = (0, false); !isSkipped; life++)
        {
            using var city = new TestBackEnd(files);
            var ann = Member("Ann", city);
            ann.BuyCar();
            ann.Call(new JoinClubCall("TORQ"));
            var car = ann.Game.Cars[0];
            Assert.Equal(WorkshopSlotPlaceResult.Placed, ann.Call(new StartCarUpgradeCall(car.Id, car.State.AllAvailableToInstallUpgrades.First().Name, WorkshopType.ClubWorkshop)).PlaceResult);
            files.OperationsUntilCrash = life;
            isSkipped = Record.Exception(() => ann.Call(new TimersSkipCall(car.Id, DebugTimerType.Upgrade, WorkshopType.ClubWorkshop, "", default, 0))) is null;
            files.OperationsUntilCrash = null;

            city.Restart();
            var again = TestClient.SignedIn(city, ann.InternalId);
            var isWorkedOn = again.Game.Cars[0].State.UpgradesState.InstallationEnd > city.Time.Now;
            Assert.Equal(isWorkedOn, again.Call(new FetchClubWorkshopCall("TORQ")).Workshop!.CarSlots.Any(slot => slot.HolderId == car.Id));
            Assert.True(!isWorkedOn || !isSkipped);
        }
    }

    /// <summary>The job ended by itself while the player who had paid to finish it was being saved.</summary>
    [Fact]
    public void ABayThatAnotherMemberHasTakenIsNotFreed()
    {
        var (ann, ben) = (Member("Ann"), Member("Ben"));
        foreach (var member in (TestClient[])[ann, ben]) member.Call(new JoinClubCall("TORQ"));
        ben.BuyCar();
        var slots = ben.Call(new StartCarUpgradeCall(ben.Game.Cars[0].Id, ben.Game.Cars[0].State.AllAvailableToInstallUpgrades.First().Name, WorkshopType.ClubWorkshop)).Slots;
        var taken = slots.Single(slot => slot.HolderId == ben.Game.Cars[0].Id).SlotId!;
        _city.Core.RunForPlayer(ann.Id, new CallContext(), request =>
        {
            new ClubWorkshop(request, "TORQ").Free(taken);
            return true;
        });
        Assert.Contains(ben.Call(new FetchClubWorkshopCall("TORQ")).Workshop!.CarSlots, slot => slot.SlotId == taken && slot.IsHold(_city.Time.Now));
    }

    /// <summary>Another member takes a bay after the player's call has found it free.</summary>
    [Fact]
    public void TwoMembersWhoComeAtOnceGetABayEach()
    {
        var (ann, ben) = (Member("Ann"), Member("Ben"));
        ann.Call(new CreateClubCall(new ClubDetails { Name = "Night Owls", Tag = "OWLS", Icon = "emblem_01_cat" }));
        ben.Call(new JoinClubCall("OWLS"));
        foreach (var member in (TestClient[])[ann, ben]) member.BuyCar();
        var result = _city.Core.RunForPlayer(ann.Id, new CallContext(), request => new WorkshopJobs(request).Start(
            ann.Game.Cars[0].Id, WorkshopType.ClubWorkshop, WorkshopSlotType.Upgrade,
            (terms, _) => new CarUpgradesState.InboxWorkshopCarUpgrade(null, null, ann.Game.Cars[0].Id, NextUpgrade(ann), terms.MaxUpgradeLevel, 1, 1),
            command =>
            {
                Assert.Equal(WorkshopSlotPlaceResult.Placed, ben.Call(new StartCarUpgradeCall(ben.Game.Cars[0].Id, NextUpgrade(ben), WorkshopType.ClubWorkshop)).PlaceResult);
                return command.UpgradeInstallDuration;
            }));
        Assert.Equal((WorkshopSlotPlaceResult.Placed, 2), (result.Result, result.Slots.Count(slot => slot.IsHold(_city.Time.Now))));

        static string NextUpgrade(TestClient member) => member.Game.Cars[0].State.AllAvailableToInstallUpgrades.First().Name;
    }

    private TestClient Member(string name) => Member(name, _city);

    /// <summary>A player who has just won the race that unlocks clubs.</summary>
    private static TestClient Member(string name, TestBackEnd city)
    {
        var player = TestClient.SignedIn(city);
        city.Grant(player, game =>
        {
            game.PlayerState.Name = name;
            game.PlayerState.CampaignProgress.LatestPassedRace =
                new(TestBackEnd.Rules.CampaignRaces.First(race => race.GrantedUnlock == TestBackEnd.Rules.ClubSettings!.UnlockRequired));
            foreach (var item in new[] { "soft", "hard" })
                game.Inventory.AddItem(new ItemAmount(TestBackEnd.Rules.GetItem(item), 10_000), Cloud.Shared.Game.Items.ItemSourceType.Admin, "test");
        });
        player.Load();
        return player;
    }
}
