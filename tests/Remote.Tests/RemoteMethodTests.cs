using System.Net;
using System.Net.Sockets;
using System.Text;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Calls.Orvane;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Orvane;
using QVX.Cloud.Shared.Remote;
using QVX.Cloud.Shared.Remote.Local;
using QVX.Serialization;
using QVX.SerializationData.Calls;

namespace QVX.Tests;

[Collection(nameof(RecordedLog))]
public sealed class RemoteMethodTests
{
    [Fact]
    public async Task CallsFromAllThreadsAreSentOneAtATimeAndInOrder()
    {
        var open = 0;
        var functions = new TestFunctions(async _ =>
        {
            Assert.Equal(1, Interlocked.Increment(ref open));
            await Task.Yield();
            Interlocked.Decrement(ref open);
            return TestFunctions.Nothing;
        });
        var connection = functions.Connect();

        await Task.WhenAll(Enumerable.Range(0, 8).Select(thread => Task.Run(async () =>
        {
            // Two calls at a time, so that the queue is often just running empty when the next one is added.
            for (var i = 0; i < 100; i++) await Task.WhenAll(Ask(connection, $"{thread}"), Ask(connection, $"{thread}"));
        })));

        Assert.Equal(1600, functions.Calls.Count);
        Assert.Empty(functions.Failures);
    }

    [Fact]
    public async Task CallsAreSentInTheOrderInWhichTheyWereMade()
    {
        var release = new TaskCompletionSource();
        var functions = new TestFunctions(async _ =>
        {
            await release.Task;
            return TestFunctions.Nothing;
        });
        var connection = functions.Connect();
        var asked = Enumerable.Range(0, 50).Select(number => Ask(connection, $"{number}")).ToArray();
        release.SetResult();
        await Task.WhenAll(asked);

        Assert.Equal(Enumerable.Range(0, 50).Select(number => $"{number}"), functions.Calls.Select(call => call.Context.PlayerId));
    }

    /// <summary>The response of a function; the error's type and the beginning of its message, and whether it is reported to the player.</summary>
    public static TheoryData<Func<FunctionAnswer>, Type, string, bool> Failures => new()
    {
        { () => TestFunctions.Text("""{"errorType":"Disk","errorMessage":"full","stackTrace":["x"]}""", "Unhandled"), typeof(LambdaRemoteException), "Disk: full", true },
        { () => TestFunctions.Text("no document", "Unhandled"), typeof(LambdaRemoteException), "Unhandled: ", true },
        { () => TestFunctions.Text("""{"errorType":"No","errorMessage":"not yours"}""", FunctionAnswer.Refused), typeof(LambdaRemoteException), "No: not yours", false },
        { () => throw new SocketException(), typeof(SocketException), "", true },
        { () => TestFunctions.Text("""{"$type":"System.IO.FileInfo, System","Version":"secret"}"""), typeof(RemoteException), "Unable to deserialize remote message ", false },
        { () => TestFunctions.Text("""{"Version":"secret","""), typeof(RemoteException), "Unable to deserialize remote message ", false },
        { () => TestFunctions.Text(""), typeof(RemoteException), "Unable to deserialize remote message ", false },
    };

    [Theory, MemberData(nameof(Failures))]
    public async Task OnlyTheCallerReceivesAFailure(Func<FunctionAnswer> answer, Type error, string message, bool isReported)
    {
        using var log = new RecordedLog();
        var functions = new TestFunctions(async call => call.Context.PlayerId == "second" ? answer() : TestFunctions.Record(new GetVersionCallResult("1.2")));
        var connection = functions.Connect();
        var (first, second, third) = (Ask(connection, "first"), Ask(connection, "second"), Ask(connection, "third"));

        var failure = await Assert.ThrowsAnyAsync<Exception>(() => second);

        Assert.Equal(("1.2", "1.2"), ((await first).Version, (await third).Version));
        Assert.IsType(error, failure);
        Assert.StartsWith(message, failure.Message);
        Assert.Equal(isReported ? [failure] : [], functions.Failures);
        Assert.DoesNotContain("secret", log.Text);
    }

    [Fact]
    public async Task ARecordIsSentAsItWasAtTheTimeOfTheCall()
    {
        var release = new TaskCompletionSource<FunctionAnswer>();
        var functions = new TestFunctions(_ => release.Task);
        var executor = new RemoteMethodExecutor(new RemoteMethodProvider(functions.Connect()));
        var order = new OrvaneShopOrder();
        order.PlaceItemOrder("wanted", 1);

        var before = executor.FetchItems();
        var ordered = executor.CreateShopOrder("p", order);
        order.PlaceItemOrder("later", 1);
        release.SetResult(TestFunctions.Nothing);
        await Task.WhenAll(before, ordered);

        Assert.Contains("wanted", functions.Calls[1].Payload);
        Assert.DoesNotContain("later", functions.Calls[1].Payload);
    }

    [Fact]
    public async Task ACallThatHangsDoesNotBlockTheNextOne()
    {
        var time = new ManualDelays();
        var functions = new TestFunctions(call => call.Context.PlayerId == "hangs" ? new TaskCompletionSource<FunctionAnswer>().Task : Task.FromResult(TestFunctions.Nothing));
        var connection = functions.Connect(time);
        var (hangs, next) = (Ask(connection, "hangs"), Ask(connection, "next"));

        foreach (var part in new[] { 1, 2 }) await time.End(connection.TimeLimit * part / 3);

        await Assert.ThrowsAsync<TimeoutException>(() => hangs);
        await next;
        Assert.IsType<TimeoutException>(Assert.Single(functions.Failures));
    }

    [Theory, InlineData(true), InlineData(false)]
    public async Task AnIdempotentCallWhoseConnectionBrokeIsRetriedBeforeAnythingElse(bool isQuery)
    {
        var time = new ManualDelays();
        var broken = 3;
        var functions = new TestFunctions(async _ => broken-- > 0 ? throw new HttpRequestException("gone") : TestFunctions.Nothing);
        var connection = functions.Connect(time);
        Task call = isQuery ? Ask(connection, "p") : new AggregateRemoteClient<GameAggregate>(connection).Execute(new("p", new NotificationReadCommand("n")));
        var next = Ask(connection, "next");

        foreach (var seconds in new[] { 1, 2, 4 }) await time.End(TimeSpan.FromSeconds(seconds));
        await Task.WhenAll(call, next);

        Assert.Equal((5, "next"), (functions.Calls.Count, functions.Calls[^1].Context.PlayerId));
        Assert.Single(functions.Calls.Take(4).Select(call => call.Payload).Distinct());
        Assert.Empty(functions.Failures);
    }

    /// <summary>A race that was won must be reported also if the connection has died unnoticed.</summary>
    [Fact]
    public async Task ACommandThatIsNotAnsweredIsSentAgain()
    {
        var (time, calls) = (new ManualDelays(), 0);
        var functions = new TestFunctions(_ => ++calls == 1 ? new TaskCompletionSource<FunctionAnswer>().Task : Task.FromResult(TestFunctions.Nothing));
        var connection = functions.Connect(time);
        var command = new AggregateRemoteClient<GameAggregate>(connection).Execute(new("p", new NotificationReadCommand("n")));
        while (functions.Calls is []) await Task.Yield();
        await time.End(connection.TimeLimit / 3).WaitAsync(TimeSpan.FromSeconds(30));
        await command;
        Assert.Single(functions.Calls.Select(static call => call.Payload).Distinct());
        Assert.Empty(functions.Failures);
    }

    /// <summary>The back end was restarted, and the connection broke during the sign-in.</summary>
    [Fact]
    public async Task ACallIsSentAgainAfterASecondAttemptToSignIn()
    {
        var (time, attempts) = (new ManualDelays(), 0);
        var functions = new TestFunctions(async _ => attempts < 2
            ? TestFunctions.Text($$"""{"errorType":"{{FunctionAnswer.SignedOut}}","errorMessage":""}""", FunctionAnswer.Refused)
            : TestFunctions.Record(new GetVersionCallResult("1.2")));
        var connection = functions.Connect(time);
        connection.SignInAgain = () => ++attempts < 2 ? Task.FromException(new HttpRequestException("gone")) : Task.CompletedTask;
        var asked = Ask(connection, "p");
        await Task.WhenAny(asked, time.End(TimeSpan.FromSeconds(1)));
        Assert.Equal("1.2", (await asked).Version);
    }

    /// <summary>Servers close idle connections, sometimes while a call is already on its way.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task ACallIsRetriedIfTheConnectionClosesBeforeAnyResponse(bool isCallRead)
    {
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        using var client = new LocalLambdaClient(new Uri($"http://{server.LocalEndpoint}/"));
        var time = new ManualDelays();
        var asked = Ask(new RemoteConnection(client) { Time = time }, "p");

        using (var first = await server.AcceptSocketAsync())
        {
            while (first.Available == 0) await Task.Delay(1);
            if (isCallRead) await ReadCall(first);
        }
        await time.End(TimeSpan.FromSeconds(1));
        using var second = await server.AcceptSocketAsync();
        await ReadCall(second);
        await second.SendAsync("HTTP/1.1 200 OK\r\nContent-Length: 22\r\n\r\n{\"Payload\":\"bnVsbA==\"}"u8.ToArray());
        Assert.Null(await asked);

        static async Task ReadCall(Socket socket)
        {
            var buffer = new byte[1 << 16];
            do await socket.ReceiveAsync(buffer);
            while (!Encoding.UTF8.GetString(buffer).Contains("Payload"));
        }
    }

    public static TheoryData<Func<IMethodExecutor, Task>> Changes => new()
    {
        executor => executor.CreateShopOrder("p", new()),
        executor => executor.RefreshDailyDealsShop("p", "daily"),
        executor => executor.CreateClub("p", new()),
        executor => executor.VerifyOrvaneAccount("p", "a@example.org"),
        executor => executor.StartLocalRace(new(null, null, default, default, [new("p", null)], null)),
    };

    /// <summary>A retry would be charged twice, or refused because the first attempt has succeeded.</summary>
    [Theory, MemberData(nameof(Changes))]
    public async Task CallsThatAreNotIdempotentAreSentOnce(Func<IMethodExecutor, Task> change)
    {
        var functions = new TestFunctions(_ => throw new HttpRequestException(HttpRequestError.ResponseEnded, "gone"));

        await Assert.ThrowsAsync<HttpRequestException>(() => change(new RemoteMethodExecutor(new RemoteMethodProvider(functions.Connect()))));

        Assert.Single(functions.Calls);
        Assert.Single(functions.Failures);
    }

    [Fact]
    public async Task AResponseWaitsForEarlierEventsWithoutBlockingOtherCalls()
    {
        var taken = new TaskCompletionSource();
        var functions = new TestFunctions(async call => (call.Function == BackEndFunction.Aggregate
            ? TestFunctions.Record(new AggregateStateSnapshot { Version = 7 })
            : TestFunctions.Nothing) with
        { LastEvent = 7 });
        var connection = functions.Connect();
        connection.WaitForEvents = number => number == 7 ? taken.Task : throw new ArgumentOutOfRangeException(nameof(number));

        var asked = Ask(connection, "p");
        var loaded = await new AggregateRemoteClient<GameAggregate>(connection).Load("p");

        Assert.Equal(7, loaded.Version);
        Assert.False(asked.IsCompleted);
        taken.SetResult();
        await asked;
    }

    [Fact]
    public async Task AggregatesAreCalledWithTheSessionsId()
    {
        var functions = new TestFunctions(async _ => TestFunctions.Record(new CommandExecutionResult { Error = "no" }));

        var result = await new AggregateRemoteClient<GameAggregate>(functions.Connect()).Execute(new("p", new NotificationReadCommand("n")));

        Assert.Equal("no", result.Error);
        var call = Assert.Single(functions.Calls);
        Assert.Equal((null, "session"), (call.Context.PlayerId, call.Context.SessionId));
        Assert.IsType<NotificationReadCommand>(Serializer.DeserializeFromJson<AggregateCommandEnvelop>(call.Payload)?.Command);
    }

    private static Task<GetVersionCallResult> Ask(RemoteConnection connection, string playerId) =>
        new RemoteMethodExecutor(new RemoteMethodProvider(connection)).GetVersion(playerId);
}
