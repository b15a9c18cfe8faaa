using System.Net;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Data;
using QVX.Serialization;
using Vantra;

namespace QVX.Tests.Session;

/// <summary>Events sent by the back end.</summary>
public class EventTests
{
    [Fact]
    public void AnUnreadableMessageDoesNotAffectOthers()
    {
        using var game = TestSession.With();
        var kicked = Services.User.Server.WaitFor<KickedFromClubEvent>(null, default);
        game.Core.Events.Append(Services.User.Game.PlayerId, "no message");
        game.Core.Events.Append(Services.User.Game.PlayerId, Envelope(game, "elsewhere", 1, new KickedFromClubEvent()));
        game.Run(kicked);
    }

    [Fact]
    public void AMessageMayComeWithoutItsTypeName()
    {
        using var game = TestSession.With();
        var kicked = Services.User.Server.WaitFor<KickedFromClubEvent>(null, default);
        var envelope = Serializer.SerializeToBson(Envelope(game, "elsewhere", 1, new KickedFromClubEvent()));
        game.Core.Events.Append(Services.User.Game.PlayerId, Convert.ToBase64String(envelope));
        game.Run(kicked);
    }

    /// <summary>Queues do not preserve the order, and a back end may have events that it sends to nobody.</summary>
    [Fact]
    public void AnEventThatArrivesTooEarlyIsHandled()
    {
        using var game = TestSession.With(soft: 100);
        var told = new List<IAggregateEvent>();
        Services.User.ServerEvent += told.Add;
        game.Core.Events.Append(Services.User.Game.PlayerId, Envelope(game, Services.User.Game.PlayerId, Services.User.Journal!.Version + 100, new KickedFromClubEvent()));
        game.Run(1);
        Assert.Single(told.OfType<KickedFromClubEvent>());
        game.AssertInSync();
    }

    /// <summary>The event was delayed, and a later one, which showed the gap, has caused a reload.</summary>
    [Fact]
    public void EventsThatArriveAfterAReloadAreHandled()
    {
        using var game = TestSession.With();
        var told = new List<IAggregateEvent>();
        Services.User.ServerEvent += told.Add;
        game.Core.Events.Append(Services.User.Game.PlayerId, Envelope(game, Services.User.Game.PlayerId, Services.User.Journal!.Version, new KickedFromClubEvent()));
        game.Run(1);
        Assert.Single(told.OfType<KickedFromClubEvent>());
    }

    /// <param name="isLater">The other sign-in, of two that the load has brought already.</param>
    [Theory, InlineData(true), InlineData(false)]
    public void OfTwoGamesThatSignInAtOnceTheEarlierOneIsTakenOver(bool isLater)
    {
        using var game = TestSession.With();
        var (player, version) = (Services.User.Game.PlayerId, Services.User.Journal!.Version);
        var (own, other) = (Envelope(game, player, isLater ? version - 1 : version, new KickedFromClubEvent()), Envelope(game, player, isLater ? version : version - 1, new KickedFromClubEvent()));
        (own.SessionId, other.SessionId) = (Services.Server.Connection.SessionId, "another game");
        foreach (var envelope in isLater ? new[] { own, other } : [other, own]) game.Core.Events.Append(player, envelope);
        game.Run(1);
        Assert.Equal(isLater, Services.Server.IsTakenOver);
    }

    [Fact]
    public void AGameThatWasTakenOverDoesNotTakeThePlayerBack()
    {
        using var game = TestSession.With();
        var player = Services.User.Game.PlayerId;
        var signIn = Envelope(game, player, Services.User.Journal!.Version + 1, new KickedFromClubEvent());
        signIn.SessionId = "another game";
        game.Core.Events.Append(player, signIn);
        game.Run(1);
        var calls = 0;
        game.Link.OnCall = _ =>
        {
            calls++;
            return Fault.None;
        };
        game.Run(Services.User.ReloadAfterPurchase()); // the shop's answer was still on its way
        Assert.Equal(0, calls);
    }

    [Fact]
    public void EqualMessagesAreHandledTwiceAndRepeatedOnesOnce()
    {
        using var game = TestSession.Empty();
        var taken = new List<string>();
        var receipt = 0;
        var queue = new TestQueue(() => [new($"{++receipt}", "good race", "m1"), new($"{++receipt}", "good race", "m2")]);
        using var poll = new MessagePoll(queue, taken.Add, game.Time);
        _ = poll.Run();
        game.Run(1);
        Assert.Equal(["good race", "good race"], taken);
    }

    [Fact]
    public void EventsOfADuelAreKeptUntilTheyAreRequested()
    {
        using var game = TestSession.With();
        var user = Services.User;
        var address = PvpAggregate.GetAddress("m1");
        game.Core.Events.Append(user.Game.PlayerId, Envelope(game, address, 2, new PvpServerStartedEvent("127.0.0.1", "5000", "key")));
        game.Core.Events.Append(user.Game.PlayerId, Envelope(game, address, 1, new PvpInitializedEvent { Success = true, MatchId = "m1" }));
        game.Run(1);

        var journal = new PvpClientAggregateJournal(game.Time);
        game.Run(journal.Load(""));
        user.JournalRegistry.Register(address, journal);
        user.Server.SubscribeAggregate(address, journal);
        Assert.Equal("127.0.0.1", game.Run(Services.Server.WaitForServerToStart("m1")).Ip);
    }

    /// <summary>Otherwise, the race would be driven against the rival of a cancelled duel.</summary>
    [Fact]
    public void ARaceServerOnlyBelongsToItsOwnDuel()
    {
        using var game = TestSession.With();
        var (calledOff, next) = (Wait("m1"), Wait("m2"));
        game.Core.Events.Append(Services.User.Game.PlayerId, Envelope(game, PvpAggregate.GetAddress("m2"), 1, new PvpServerStartedEvent("127.0.0.1", "5000", "key")));
        game.Run(next);
        Assert.False(calledOff.IsCompleted);

        Task Wait(string match)
        {
            var journal = new PvpClientAggregateJournal(game.Time);
            game.Run(journal.Load(""));
            Services.User.JournalRegistry.Register(PvpAggregate.GetAddress(match), journal);
            return Services.Server.WaitForServerToStart(match);
        }
    }

    [Fact]
    public void AWaitEndsWithTheEventOfItsOwnCommandOrWhenItIsCancelled()
    {
        using var game = TestSession.With();
        using var end = new CancellationTokenSource();
        var server = Services.User.Server;
        var (own, other, any) = (server.WaitFor<PvpStakesStatusEvent>("c1", default), server.WaitFor<PvpStakesStatusEvent>("c2", end.Token), server.WaitFor<PvpStakesStatusEvent>(null, default));
        var envelope = Envelope(game, "Pvp-m1", 1, new PvpStakesStatusEvent(new MatchStakesPod()));
        envelope.CommandId = "c1";
        game.Core.Events.Append(Services.User.Game.PlayerId, envelope);
        game.Run(Task.WhenAll(own, any));

        Assert.False(other.IsCompleted);
        end.Cancel();
        Assert.ThrowsAny<OperationCanceledException>(() => game.Run(other));
    }

    /// <summary>The back end may also have lost data that it had not saved.</summary>
    [Fact]
    public void EventsOfARestartedBackEndAreHandledEvenIfItsClockWasSetBack()
    {
        using var game = TestSession.With();
        var looks = 0;
        Services.User.OnInitialized += () => looks++;
        Services.User.Resync().Forget();

        var told = Services.User.Server.WaitFor<PvpStakesStatusEvent>(null, CancellationToken.None);
        var envelope = Envelope(game, "duel", 1, PvpStakesStatusEvent.Fail("off"));
        envelope.Timestamp -= (long)TimeSpan.FromDays(1).TotalMilliseconds;
        game.Core.Events.Append(Services.User.Game.PlayerId, envelope);
        game.Run(1);
        Assert.True(told.IsCompleted);
        Assert.Equal(1, looks);
    }

    /// <summary>The first messages of a restarted back end may be older than the session, by its clock. They count only after the resync.</summary>
    [Fact]
    public void APollResumesBeforeItHandlesTheFirstMessages()
    {
        using var game = TestSession.Empty();
        var (calls, order) = (0, new List<string>());
        var queue = new TestQueue(() => calls++ == 0 ? throw new HttpRequestException("No connection.") : calls == 2 ? [new("1", "message")] : []);
        using var poll = new MessagePoll(queue, order.Add, game.Time, resumed: () => order.Add("resumed"));
        _ = poll.Run();
        game.Run(2);
        Assert.Equal(["resumed", "message"], order);
    }

    /// <summary>A player whose connection is back must not miss a turn in a duel, however long it was gone.</summary>
    [Theory]
    [InlineData(null, false)]
    [InlineData(HttpStatusCode.Forbidden, false)] // the back end no longer knows the player, and is unavailable again before the player has signed in
    [InlineData(HttpStatusCode.Forbidden, true)] // the queue belongs to another player
    public void AQueueThatFailsIsPolledEverySecond(HttpStatusCode? status, bool canSignIn)
    {
        using var game = TestSession.Empty();
        var queue = new TestQueue(() => throw new HttpRequestException("No connection.", null, status));
        using var poll = new MessagePoll(queue, _ => { }, game.Time, () => canSignIn ? Task.FromResult(true) : Task.FromException<bool>(new HttpRequestException("No connection.")));
        _ = poll.Run();
        game.Run(120);
        Assert.InRange(queue.Calls, 100, canSignIn ? 240 : 120);
    }

    private static AggregateEventEnvelop Envelope(TestSession game, string address, long number, IAggregateEvent evt) => new()
    {
        Id = Guid.NewGuid().ToString(),
        AggregateAddress = address,
        SequenceNumber = number,
        Timestamp = game.Time.GetUtcNow().ToUnixTimeMilliseconds(),
        Type = evt.GetType().FullName,
        CommandId = "",
        Payload = Serializer.ToBinary(evt),
    };

    private sealed class TestQueue(Func<IReadOnlyList<QueuedMessage>> receive) : IMessageQueue
    {
        public int Calls { get; private set; }

        public async Task<IReadOnlyList<QueuedMessage>> Receive(CancellationToken cancellation = default)
        {
            Calls++;
            await Frame.Next(cancellation);
            return receive();
        }

        public Task Delete(QueuedMessage message) => Task.CompletedTask;
    }
}
