using System.Net;
using System.Text;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Data.Club;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Serialization;
using QVX.Tests.Session;
using Server.Remote.Calls.YK.Services;
using Vantra;
using static QVX.Tests.NewPlayerGame;

namespace QVX.Tests;

public sealed class ClubTests
{
    private static ClubData Club => Services.Club;

    /// <summary>Signs in a player who has unlocked clubs and can afford to create one.</summary>
    private static NewPlayerGame WithAnOldHand()
    {
        var game = new NewPlayerGame();
        MakeAnOldHand(game);
        return game;
    }

    private static void MakeAnOldHand(NewPlayerGame game)
    {
        Assert.False(ClubData.IsUnlocked);
        game.Session.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(5, 4, 5) }));
        Assert.True(ClubData.IsUnlocked);
        game.Give("soft", 50_000);
    }

    /// <summary>Events that were lost are repeated after seconds. Until then, the player may have joined another club.</summary>
    [Fact]
    public void ALateEventOfARemovalDoesNotConcernTheNextClub()
    {
        using var game = WithAnOldHand();
        var (session, removals) = (game.Session, 0);
        Club.OnKickedFromClub += () => removals++;
        Assert.True(session.Run(Club.JoinClub("TORQ")));
        session.Core.Events.Append(Player.PlayerId, new AggregateEventEnvelop
        {
            Id = "late", AggregateAddress = Player.PlayerId, SequenceNumber = Services.User.Journal!.Version, Timestamp = session.Time.GetUtcNow().ToUnixTimeMilliseconds(),
            Payload = Serializer.ToBinary(new KickedFromClubEvent()),
        });
        session.Run(1);
        Assert.Equal((0, "TORQ"), (removals, Club.CurrentClubDetails?.Tag));
    }

    [Fact]
    public void APlayerCreatesAClubChatsAndLeavesIt()
    {
        using var game = WithAnOldHand();
        var session = game.Session;
        var told = new List<string>();
        Club.OnCreateClub += name => told.Add($"created {name}");
        Club.OnLeaveClub += tag => told.Add($"left {tag} {Club.Exist}");

        Assert.NotNull(session.Run(Club.CreateClub("Late Brakers", "LATE", "We stop when it rains.", Player.GameBalance.ClubIcons[0].Name)));
        session.Run(Club.AwaitInit());
        Assert.Equal((ClubRole.Owner, 1), (Club.CurrentMemberDetails!.Role, session.Run(Club.GetClubMembers("LATE")).Count));
        Assert.NotEmpty(Club.ClubWorkshopService.CarSlots!);

        session.Run(Club.ClubChatService.SendMessage("Anybody here?"));
        session.Run(2);
        for (var i = 0; i < 3; i++) session.Run(Services.User.ReloadUser());
        session.Run(2);
        Assert.Equal(["Anybody here?"], Club.ClubChatService.Messages.Select(message => message.Text));
        Assert.True(Club.ClubChatService.HasNewMessages);

        game.Restart();
        Assert.Equal(("LATE", "Anybody here?"), (Club.CurrentClubDetails!.Tag, Club.ClubChatService.Messages.Single().Text));
        Club.OnLeaveClub += tag => told.Add($"left {tag} {Club.Exist}");
        Assert.True(session.Run(Club.LeaveClub()));
        Assert.Equal(["created Late Brakers", "left LATE True"], told);
        Assert.False(Club.Exist);
        session.AssertInSync();
    }

    /// <summary>The back end restarted before returning the message. Another call may already have signed the player in again when the chat reloads.</summary>
    [Theory]
    [InlineData(HttpStatusCode.Forbidden)]
    [InlineData(null)]
    public void AMessageSentWhileTheBackEndRestartsStillAppears(HttpStatusCode? refusal)
    {
        using var game = WithAnOldHand();
        var session = game.Session;
        session.Run(Club.CreateClub("Late Brakers", "LATE", "We stop when it rains.", Player.GameBalance.ClubIcons[0].Name));
        session.Run(Club.AwaitInit());
        session.Run(2);
        Services.Server.Connection.SignInAgain = static () => Task.CompletedTask;
        session.Link.OnEvent = () => throw new HttpRequestException("Who are you?", null, refusal);

        session.Run(Club.ClubChatService.SendMessage("Still there?"));
        session.Run(Heard());
        Assert.Equal("Still there?", Club.ClubChatService.Messages.Single().Text);

        static async Task Heard() => await Wait.Until(static () => Club.ClubChatService.Messages.Count > 0);
    }

    /// <summary>Other back ends store times in milliseconds, and after a clock correction all times differ.</summary>
    [Theory]
    [InlineData(TimeSpan.TicksPerMillisecond)]
    [InlineData(TimeSpan.TicksPerDay)]
    public void AMessageRepeatedInTheHistoryIsShownOnce(long precision)
    {
        using var game = WithAnOldHand();
        var session = game.Session;
        session.Run(Club.CreateClub("Late Brakers", "LATE", "We stop when it rains.", Player.GameBalance.ClubIcons[0].Name));
        session.Run(Club.AwaitInit());
        session.Time.Sleep(TimeSpan.FromTicks(1234));
        session.Run(Club.ClubChatService.SendMessage("gg"));
        session.Run(2);
        var said = Club.ClubChatService.Messages.Single();

        var time = said.SentAt.Ticks / precision * precision;
        session.Link.Answers["GetChatMessagesCall"] = $$"""{"Messages":[{"Sender":"{{said.Sender}}","SentAt":{{time}},"Text":"gg"}]}""";
        Club.ClubChatService.LoadMessages();
        session.Run(2);
        Assert.Equal(time, Club.ClubChatService.Messages.Single().SentAt.Ticks);
    }

    /// <summary>The back end read the history before the message was written, but its response arrives later.</summary>
    [Theory]
    [InlineData(false)] // after a restart
    [InlineData(true)] // after another player, who is in another club
    public void AMessageThatArrivesWhileTheFirstHistoryIsLoadingStays(bool isSwitch)
    {
        using var game = WithAnOldHand();
        var session = game.Session;
        session.Run(Club.CreateClub("Late Brakers", "LATE", "We stop when it rains.", Player.GameBalance.ClubIcons[0].Name));
        session.Run(Club.AwaitInit());
        var id = Services.Server.AuthUser.InternalUserId!;
        if (isSwitch)
        {
            session.Run(Services.Server.AuthUser.SwitchAndPlatformResignUser(Guid.NewGuid().ToString()));
            MakeAnOldHand(game);
            session.Run(Club.CreateClub("Next", "NEXT", "We race when it rains.", Player.GameBalance.ClubIcons[0].Name));
            session.Run(Club.AwaitInit());
        }
        else game.Restart(signsIn: false);
        var calls = 0;
        session.Link.Answers["GetChatMessagesCall"] = """{"Messages":[]}""";
        session.Link.OnCall = function =>
        {
            if (function != BackEndFunction.Services || ++calls != 2) return Fault.None; // the first call connects to the chat
            Post(session, "gg");
            return Fault.Delayed;
        };
        if (isSwitch) session.Run(Services.Server.AuthUser.SwitchAndPlatformResignUser(id));
        else session.SignIn();
        session.Run(2);
        Assert.Equal("gg", Club.ClubChatService.Messages.Single().Text);
    }

    [Fact]
    public void AMessagePostedBeforeALateConnectionToTheChatAppears()
    {
        using var game = WithAnOldHand();
        var session = game.Session;
        session.Run(Club.CreateClub("Late Brakers", "LATE", "We stop when it rains.", Player.GameBalance.ClubIcons[0].Name));
        session.Run(Club.AwaitInit());
        game.Restart(signsIn: false);
        var calls = 0;
        session.Link.OnCall = function => function == BackEndFunction.Services && calls++ == 0 ? Fault.Lost : Fault.None;
        session.SignIn();
        session.Run(.5);
        Assert.True(Club.ClubChatService.IsEmpty); // the history has been loaded
        Post(session, "gg");
        session.Run(2);
        Assert.Equal("gg", Club.ClubChatService.Messages.Single().Text);
    }

    /// <summary>It may arrive after the player has left the chat.</summary>
    [Fact]
    public void ThePlayersOwnMessageIsNotNew()
    {
        using var game = WithAnOldHand();
        var session = game.Session;
        session.Run(Club.CreateClub("Late Brakers", "LATE", "We stop when it rains.", Player.GameBalance.ClubIcons[0].Name));
        session.Run(Club.AwaitInit());
        session.Run(2);
        Club.ClubChatService.MarkReadLastMessage();
        session.Run(Club.ClubChatService.SendMessage("gg"));
        session.Run(2);
        Assert.Equal((1, false), (Club.ClubChatService.Messages.Count, Club.ClubChatService.HasNewMessages));
    }

    [Fact]
    public void LastMessagesOfThePreviousClubDoNotAppearInTheNextOne()
    {
        using var game = WithAnOldHand();
        var session = game.Session;
        session.Run(Club.CreateClub("Late Brakers", "LATE", "We stop when it rains.", Player.GameBalance.ClubIcons[0].Name));
        session.Run(Club.AwaitInit());
        session.Run(2);
        session.Link.OnEvent = static () => Fault.Delayed;
        session.Run(Club.ClubChatService.SendMessage("Farewell."));
        Assert.True(session.Run(Club.LeaveClub()));
        session.Run(2);

        session.Time.Sleep(TimeSpan.FromDays(2));
        Assert.True(session.Run(Club.JoinClub("TORQ")));
        session.Run(2);
        Assert.Empty(Club.ClubChatService.Messages);
    }

    [Fact]
    public void ActionsWhoseResponseIsLostStillTakeEffect()
    {
        using var game = WithAnOldHand();
        var session = game.Session;
        LoseAnswer();
        Assert.Equal("LATE", session.Run(Club.CreateClub("Late Brakers", "LATE", "We stop when it rains.", Player.GameBalance.ClubIcons[0].Name))?.Tag);
        LoseAnswer();
        Assert.Equal("We stop.", session.Run(Club.Update("Late Brakers", "We stop.", Player.GameBalance.ClubIcons[1].Name))?.Description);
        LoseAnswer();
        Assert.True(session.Run(Club.LeaveClub()));
        Assert.False(Club.Exist);
        session.Time.Sleep(TimeSpan.FromDays(2));
        LoseAnswer();
        Assert.True(session.Run(Club.JoinClub("TORQ")));
        Assert.Equal("TORQ", Club.CurrentClubDetails?.Tag);

        void LoseAnswer()
        {
            var asked = 0;
            session.Run(1);
            session.Link.OnCall = function => function == BackEndFunction.Server && asked++ == 0 ? Fault.ResponseLost : Fault.None;
        }
    }

    [Fact]
    public void ASearchLooksForTagsFirst()
    {
        using var game = WithAnOldHand();
        game.Session.Run(Club.CreateClub("Late Brakers", "UNION", "We stop when it rains.", Player.GameBalance.ClubIcons[0].Name));
        var found = game.Session.Run(Club.Search("union")).ConvertAll(club => club.Name);
        Assert.Equal(("Late Brakers", true), (found[0], found.Contains("Torque Union")));
    }

    [Fact]
    public void APlayerWhoCannotJoinHasNeitherClubNorChat()
    {
        using var game = WithAnOldHand();
        var session = game.Session;
        Assert.False(session.Run(Club.JoinClub("NOSUCH")));
        Assert.False(Club.Exist);
        Assert.Empty(Club.ClubChatService.Messages);

        var found = session.Run(Club.Search("NUTS"));
        Assert.Equal("NUTS", found[0].Tag);
        Assert.True(session.Run(Club.JoinClub(found[0].Tag)));
        Assert.False(session.Run(Club.JoinClub(found[0].Tag)));
        Assert.True(Club.ClubChatService.HasNewMessages);
        Club.ClubChatService.MarkReadLastMessage();
        Assert.False(Club.ClubChatService.HasNewMessages);
        session.Run(Club.AwaitInit());
        Assert.Equal(1, ((Q2X.ClubWorkshopService)Club.ClubWorkshopService).MaxUpgradeLevel.CompareTo(0));
    }

    /// <summary>Posts a message from another device.</summary>
    private static void Post(TestSession session, string text)
    {
        SendMessageToChatCall message = new() { PlayerId = Services.User.Id, ChatRoomId = "LATE", MessageText = text, SentAt = Services.GetTime() };
        session.Core.Call(BackEndFunction.Services, new() { Client = session.Core.Owner, PlayerId = message.PlayerId }, Encoding.UTF8.GetBytes(Serializer.SerializeToJson(message)));
    }
}
