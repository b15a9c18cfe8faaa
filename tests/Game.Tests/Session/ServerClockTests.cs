using QVX.BackEnd;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Remote;
using QVX.Serialization;
using Vantra;

namespace QVX.Tests.Session;

public class ServerClockTests
{
    /// <param name="hasNetwork">Whether the machine has a network again as soon as it wakes up.</param>
    [Theory, InlineData(true), InlineData(false)]
    public void TheClockIsNeverAheadOfTheBackEndAndIsSynchronisedAgainAfterSleep(bool hasNetwork)
    {
        using var game = TestSession.With();
        Assert.InRange(game.Time.Now - Services.GetTime(), TimeSpan.Zero, TimeSpan.FromSeconds(.1));

        game.Time.Sleep(TimeSpan.FromHours(3));
        Assert.InRange(game.Time.Now - Services.GetTime(), TimeSpan.FromHours(2.9), TimeSpan.FromHours(3));
        game.Link.OnCall = _ => hasNetwork ? Fault.None : Fault.Lost;
        game.Run(.5);
        game.Link.OnCall = _ => Fault.None;
        if (!hasNetwork) game.Run(10);
        Assert.InRange(game.Time.Now - Services.GetTime(), TimeSpan.Zero, TimeSpan.FromSeconds(.1));
    }

    /// <summary>The back end's clock was a day ahead and has been put right.</summary>
    /// <param name="isLoaded">The player's state holds the event already; else it was on its way when the client asked for the time.</param>
    [Theory, InlineData(true), InlineData(false)]
    public void AnEventFromBeforeDoesNotTurnTheClockOnAgain(bool isLoaded)
    {
        using var game = TestSession.With();
        game.Run(6);
        if (!isLoaded) game.Run(Services.Server.Clock.GetServerTime());
        var player = Services.User.Game.PlayerId;
        game.Core.Events.Append(player, new AggregateEventEnvelop
        {
            Id = "late",
            AggregateAddress = player,
            SequenceNumber = Services.User.Journal!.Version + (isLoaded ? 0 : 1),
            Timestamp = new DateTimeOffset(game.Time.Now.AddDays(1)).ToUnixTimeMilliseconds(),
            Payload = Serializer.ToBinary(new KickedFromClubEvent()),
        });
        game.Run(1);
        Assert.InRange(game.Time.Now - Services.GetTime(), TimeSpan.Zero, TimeSpan.FromSeconds(.1));
    }

    /// <summary>There the back end goes on from its latest time, and a job that takes minutes would seem to take hours.</summary>
    [Fact]
    public void InsideTheGameTimeGoesOnWhenTheMachinesClockIsSetBack()
    {
        using var game = TestSession.With();
        var inside = new LocalMethodExecutor(game.Core, new RemoteMethodProvider(new(new InProcessLink(game.Core, isInline: true)) { Queue = new(static drain => drain().Forget()) }));
        var clock = new ClientServerTimeProvider(inside, game.Time);
        game.Run(clock.GetServerTime());
        game.Time.Sleep(TimeSpan.FromHours(-2));
        clock.ResyncAfterClockChange();
        Assert.InRange(game.Core.Now - clock.GetTime(), TimeSpan.Zero, TimeSpan.FromSeconds(.1));
    }

    /// <param name="sleeps">Whether the machine has slept since; otherwise, the answer was slow.</param>
    [Theory, InlineData(true), InlineData(false)]
    public async Task AnAnswerThatIsTooOldIsReplaced(bool sleeps)
    {
        using var game = TestSession.With();
        var late = new LateAnswer(game, sleeps ? () => game.Time.Sleep(TimeSpan.FromHours(3)) : () => game.Time.Advance(TimeSpan.FromSeconds(10)));
        var clock = new ClientServerTimeProvider(new RemoteMethodExecutor(new RemoteMethodProvider(new(late) { Queue = new(static drain => drain().Forget()) })), game.Time);
        await clock.GetServerTime();
        clock.ResyncAfterClockChange();
        Assert.InRange(game.Core.Now - clock.GetTime(), TimeSpan.Zero, TimeSpan.FromSeconds(.1));
    }

    [Fact]
    public async Task WithoutATimeFromTheBackEndTheDevicesClockIsUsed()
    {
        var time = new ManualTime();
        var clock = new ClientServerTimeProvider(new RemoteMethodExecutor(new RemoteMethodProvider(new(new ZeroTimeServer()))), time);
        await clock.GetServerTime();
        Assert.Equal(time.Now, clock.GetTime());
    }

    [Fact]
    public void MissionsLastTheirWholeDayOnADeviceWhoseClockIsSlow()
    {
        using var game = TestSession.With();
        game.ClockLag = TimeSpan.FromDays(3);
        game.Restart();
        game.SignIn();
        var missions = Services.User.Game.PlayerState.MissionsState.Missions;
        Assert.NotEmpty(missions);
        Assert.All(missions, mission => Assert.True(mission.IsValid(game.Time.Now)));
    }

    /// <summary>Lets time pass before the game can read the first answer.</summary>
    private sealed class LateAnswer(TestSession game, Action wait) : IFunctionInvoker
    {
        private bool _hasWaited;

        public async Task<FunctionAnswer> Invoke(string function, string context, ReadOnlyMemory<byte> payload, CancellationToken cancellation = default)
        {
            var answer = await new InProcessLink(game.Core, isInline: true).Invoke(function, context, payload, cancellation);
            if (!_hasWaited) wait();
            _hasWaited = true;
            return answer;
        }
    }

    private sealed class ZeroTimeServer : IFunctionInvoker
    {
        public Task<FunctionAnswer> Invoke(string function, string context, ReadOnlyMemory<byte> payload, CancellationToken cancellation = default) =>
            Task.FromResult(new FunctionAnswer("""{"ServerTimeUtc":0}"""u8.ToArray()));
    }
}
