using QVX.BackEnd;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Calls.Orvane;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Remote.Calls;
using QVX.Serialization;
using QVX.SerializationData.Calls;
using YK.Auth.Core;

namespace QVX.Tests;

public sealed class SignInTests : IDisposable
{
    private readonly TestBackEnd _city = new();

    public void Dispose() => _city.Dispose();

    [Fact]
    public void ANewPlayerCanSignInAgain()
    {
        var first = TestClient.SignedIn(_city);
        first.AssertInSync();
        Assert.Equal(1000, first.Game.Inventory.GetAmount(TestBackEnd.Rules.GetItem("soft")!));
        Assert.NotEmpty(first.Game.PlayerState.MissionsState.Missions);

        Assert.True(first.Execute(new PlayerFinishTutorialCommand("first")).IsSuccess);
        first.AssertInSync();

        _city.Restart();
        var again = TestClient.SignedIn(_city, first.InternalId);
        Assert.Equal((first.Id, first.Game.PlayerState.Name), (again.Id, again.Game.PlayerState.Name));
        Assert.Equal(["first"], again.Game.PlayerState.TutorialSteps);
        again.AssertInSync();
    }

    [Fact]
    public void AnIdentityBelongsToOneUserAndSignsThemInAgain()
    {
        using var city = new TestBackEnd(identities: new Platform());
        var (ann, eve) = (TestClient.SignedIn(city), TestClient.SignedIn(city));
        var identity = new UserIdentifier { ProviderType = AuthProviderType.Google, Identifier = "ann", AuthData = "true" };

        Assert.Null(ann.Call(new AuthCall(identity with { AuthData = "false" }), ann.InternalId));
        Assert.Equal([identity], ann.Call(new AuthCall(identity), ann.InternalId)!.PlatformUsers);
        Assert.Null(eve.Call(new AuthCall(identity), eve.InternalId));
        Assert.Null(eve.Call(new ForgetSocialCall(identity), ""));

        city.Restart();
        var elsewhere = new TestClient(city);
        Assert.Equal(ann.InternalId, elsewhere.Call(new AuthCall(identity), "")!.ID);
        Assert.Empty(elsewhere.Call(new ForgetSocialCall(identity), "")!.PlatformUsers);
        Assert.Null(elsewhere.Call(new AuthCall(identity), ""));
        Assert.DoesNotContain("true", System.Text.Encoding.ASCII.GetString(Convert.FromBase64String(System.Text.Encoding.ASCII.GetString(city.Files.Read("city")!))));
    }

    [Fact]
    public void UsersWhoSignInAtTheSameTimeCannotShareAnIdentity()
    {
        var files = new CrashingFolder();
        using var city = new TestBackEnd(files, identities: new Platform());
        var users = new[] { TestClient.SignedIn(city), TestClient.SignedIn(city) };
        var identity = new UserIdentifier { ProviderType = AuthProviderType.Google, Identifier = "ann", AuthData = "true" };
        var answers = new LocalUserId?[2];
        var calls = users.Select((user, i) => new Thread(() => answers[i] = user.Call(new AuthCall(identity), user.InternalId))).ToArray();
        // While the file is being written, both can read that the identity is free, but must wait to change it.
        files.OnNextWrite = () =>
        {
            foreach (var call in calls) call.Start();
            SpinWait.SpinUntil(() => calls.All(call => call.ThreadState.HasFlag(ThreadState.WaitSleepJoin)), TimeSpan.FromSeconds(10));
        };
        city.Time.Advance(TimeSpan.FromSeconds(10));
        foreach (var call in calls) call.Join();

        Assert.Single(answers, answer => answer is not null);
    }

    [Fact]
    public void NothingRemainsOfAClockThatWasAhead()
    {
        var today = _city.Time.Now;
        _city.Time.Sleep(TimeSpan.FromDays(400));
        var ahead = TestClient.SignedIn(_city);

        using var right = new TestBackEnd(_city.Files, today);
        var again = TestClient.SignedIn(right, ahead.InternalId);
        var daily = again.Game.PlayerState.MissionsState.Missions.Where(mission => mission.MissionName!.StartsWith("daily", StringComparison.Ordinal)).ToArray();
        Assert.Equal(3, daily.Length);
        Assert.All(daily, mission => Assert.Equal(today.Date.AddDays(1), mission.ValidUntil));
        again.AssertInSync();
    }

    [Fact]
    public void ASecondWindowTakesOverTheSession()
    {
        var first = TestClient.SignedIn(_city);
        var second = TestClient.SignedIn(_city, first.InternalId);
        Assert.False(first.Send(new PlayerResetTutorialCommand()).IsSuccess);
        Assert.True(second.Send(new PlayerResetTutorialCommand()).IsSuccess);
    }

    /// <summary>The network may deliver it when the player has started the game again and decided otherwise.</summary>
    [Fact]
    public void ALateCallOfAClosedGameIsRefused()
    {
        var closed = TestClient.SignedIn(_city);
        Assert.Null(Order(closed));
        var player = TestClient.SignedIn(_city, closed.InternalId);
        Assert.Equal(FunctionAnswer.Refused, Order(closed));
        Assert.Null(Order(player));

        static string? Order(TestClient client) =>
            client.Invoke(BackEndFunction.Server, new CreateShopOrderCall(null), new() { PlayerId = client.Id, Client = client.Connection }).FunctionError;
    }

    /// <summary>It was asleep while the back end was restarted and the player signed in elsewhere, so it never received the event of that.</summary>
    [Fact]
    public void AnEarlierDeviceLearnsOfTheSignInElsewhereWhenItIsRefused()
    {
        var asleep = TestClient.SignedIn(_city);
        var player = TestClient.SignedIn(_city, asleep.InternalId);
        foreach (object call in new object[] { new CreateShopOrderCall(null), new StartMatchMakingCall(new(asleep.Id, ""), "pvp", true) })
        {
            var events = _city.Core.Events.Listen(asleep.Id);
            asleep.Invoke(BackEndFunction.Server, call, new() { PlayerId = asleep.Id, Client = asleep.Connection });
            var told = Assert.Single(events.Receive(new(canceled: true)).Result);
            Assert.Equal(player.SessionId, Serializer.FromBinary<AggregateEventEnvelop>(Convert.FromBase64String(told.Body))!.SessionId);
        }
    }

    [Fact]
    public void ARetriedCommandIsNotExecutedAgain()
    {
        var client = TestClient.SignedIn(_city);
        Assert.True(client.Send(new PlayerFinishTutorialCommand("step"), commandId: "one").IsSuccess);
        Assert.True(client.Send(new PlayerFinishTutorialCommand("step"), commandId: "one").IsSuccess);
        Assert.False(client.Send(new PlayerFinishTutorialCommand("step"), commandId: "two").IsSuccess);
        Assert.False(client.Send(new PlayerFinishTutorialCommand("other"), commandId: new string('x', 100_000)).IsSuccess); // ids are kept

        // Only a purchase is judged again: the first verdict may have got lost, and the client keeps it open until one comes.
        for (var i = 0; i < 2; i++) Assert.True(client.Send(new PurchaseProductCommand(new(), "gems", "a purchase", "EUR", 5, 6), commandId: "three").IsSuccess);
        client.ApplyEvents();
        Assert.Equal(2, client.ReceivedEvents.OfType<PurchaseCompletedEvent>().Count());
    }

    private sealed class Platform : IIdentityCheck
    {
        public bool IsGenuine(UserIdentifier identity) => identity.AuthData == "true";
    }
}
