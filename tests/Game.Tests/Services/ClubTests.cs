using System.Net;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Data.Club;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Tests.Session;
using Vantra;
using static QVX.Tests.TestEvening;

namespace QVX.Tests;

public sealed class ClubTests
{
    private static ClubData Club => Services.Club;

    /// <summary>Far enough in the campaign for clubs, and rich enough to found one.</summary>
    private static TestEvening WithAnOldHand()
    {
        var evening = new TestEvening();
        Assert.False(ClubData.IsUnlocked);
        evening.Session.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(5, 4, 5) }));
        Assert.True(ClubData.IsUnlocked);
        evening.Give("soft", 50_000);
        return evening;
    }

    [Fact]
    public void AClubIsFoundedTalkedInAndLeft()
    {
        using var evening = WithAnOldHand();
        var session = evening.Session;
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

        evening.Restart();
        Assert.Equal(("LATE", "Anybody here?"), (Club.CurrentClubDetails!.Tag, Club.ClubChatService.Messages.Single().Text));
        Club.OnLeaveClub += tag => told.Add($"left {tag} {Club.Exist}");
        Assert.True(session.Run(Club.LeaveClub()));
        Assert.Equal(["created Late Brakers", "left LATE True"], told);
        Assert.False(Club.Exist);
        session.AssertSame();
    }

    /// <summary>Its echo was lost with the back end that had heard it. Another call may have signed the player in again before the chat asks.</summary>
    [Theory]
    [InlineData(HttpStatusCode.Forbidden)]
    [InlineData(null)]
    public void WhatIsSaidWhileTheBackEndBeginsAnewIsSeenAllTheSame(HttpStatusCode? refusal)
    {
        using var evening = WithAnOldHand();
        var session = evening.Session;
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

    /// <summary>Other back ends write times in milliseconds, and after a clock was put right all are others.</summary>
    [Theory]
    [InlineData(TimeSpan.TicksPerMillisecond)]
    [InlineData(TimeSpan.TicksPerDay)]
    public void AMessageThatComesAgainWithTheHistoryIsShownOnce(long precision)
    {
        using var evening = WithAnOldHand();
        var session = evening.Session;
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

    [Fact]
    public void WhatTheLastClubSaidAtTheEndIsNotReadInTheNextOne()
    {
        using var evening = WithAnOldHand();
        var session = evening.Session;
        session.Run(Club.CreateClub("Late Brakers", "LATE", "We stop when it rains.", Player.GameBalance.ClubIcons[0].Name));
        session.Run(Club.AwaitInit());
        session.Run(2);
        session.Link.OnEvent = static () => Fault.Late;
        session.Run(Club.ClubChatService.SendMessage("Farewell."));
        Assert.True(session.Run(Club.LeaveClub()));
        session.Run(2);

        session.Time.Sleep(TimeSpan.FromDays(2));
        Assert.True(session.Run(Club.JoinClub("TORQ")));
        session.Run(2);
        Assert.Empty(Club.ClubChatService.Messages);
    }

    [Fact]
    public void WhatWasDoneIsDoneAlsoWhenItsAnswerIsLost()
    {
        using var evening = WithAnOldHand();
        var session = evening.Session;
        LoseAnswer();
        Assert.Equal("LATE", session.Run(Club.CreateClub("Late Brakers", "LATE", "We stop when it rains.", Player.GameBalance.ClubIcons[0].Name))?.Tag);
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
            session.Link.OnCall = function => function == BackEndFunction.Server && asked++ == 0 ? Fault.AnswerLost : Fault.None;
        }
    }

    [Fact]
    public void WhoIsNotLetInHasNeitherClubNorChat()
    {
        using var evening = WithAnOldHand();
        var session = evening.Session;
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
}
