using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Remote.Cloud;
using QVX.Cloud.Shared.Remote.Local;
using QVX.Tests.Cloud;

namespace QVX.Tests;

public sealed class LocalLinkTests : IDisposable
{
    private readonly Uri _address = new(FreePort.Address(), "token/");
    private readonly LocalLambdaServer _server;
    private readonly TestFunctions _functions;
    private readonly ConcurrentDictionary<string, Link> _clients = [];
    private readonly List<QueuedMessage> _messages = [new("1", "hello")];
    private Task _delivery = Task.CompletedTask;

    public LocalLinkTests()
    {
        _functions = new TestFunctions(async call => TestFunctions.Text(call.Payload, call.Payload == "fail" ? "Unhandled" : null) with { LastEvent = 7 });
        _server = new LocalLambdaServer(_address, client => _clients.GetOrAdd(client, _ => new(_functions, _messages, () => _delivery)), "content");
    }

    public void Dispose() => _server.Dispose();

    /// <summary>HttpClient throws another exception if it notices this while it is still opening the connection. Then the call was not retried.</summary>
    [Fact]
    public async Task AConnectionThatIsClosedWhileItOpensCountsAsBroken()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        var closing = Task.Run(async () =>
        {
            while (true) (await listener.AcceptSocketAsync()).Close(0);
        });
        using var client = new LocalLambdaClient(new($"http://{listener.LocalEndpoint}/"));
        for (var i = 0; i < 500; i++) await Assert.ThrowsAsync<HttpRequestException>(() => client.Invoke("server", "", default));
        listener.Stop();
        await Assert.ThrowsAnyAsync<Exception>(() => closing);
    }

    [Fact]
    public async Task AClientInAnotherProcessCanDoTheSameAsAnEmbeddedOne()
    {
        using var link = await LocalLink.Connect(_address);
        using var other = await LocalLink.Connect(_address);

        var answer = await link.Functions.Invoke("server", new CallContext { PlayerId = "p" }.ToJson(), "call"u8.ToArray());
        var failure = await other.Functions.Invoke("server", "", "fail"u8.ToArray());

        Assert.Equal((new Version(1, 2), "eu", "content"), (link.AppVersion, Assert.Single(link.RaceServerRegions), link.Content));
        Assert.Equal(("call", null, 7L), (Encoding.UTF8.GetString(answer.Payload), answer.FunctionError, answer.LastEvent));
        Assert.Equal("Unhandled", failure.FunctionError);
        Assert.Equal("p", _functions.Calls[0].Context.PlayerId);
        Assert.Equal(2, _clients.Count);
    }

    /// <summary>The system accepts the connection, but no program reads from it.</summary>
    [Fact]
    public async Task AServerThatDoesNotRespondTimesOut()
    {
        using var stopped = new TcpListener(IPAddress.Loopback, 0);
        stopped.Start();
        var time = new ManualDelays();
        var connecting = LocalLink.Connect(new($"http://{stopped.LocalEndpoint}/"), time: time);
        await time.End(IBackEndLink.DefaultTimeLimit);
        await Assert.ThrowsAsync<TimeoutException>(() => connecting);
    }

    /// <summary>Only then is a call that must arrive, such as the result of a race, sent again.</summary>
    [Fact]
    public async Task AnEmptyAnswerOfAServerThatStopsCountsAsABrokenConnection()
    {
        using var client = new LocalLambdaClient(_address, new StoppingServer());
        await Assert.ThrowsAsync<HttpRequestException>(() => client.Invoke("server", "", "call"u8.ToArray()));
    }

    [Fact]
    public async Task MessagesAreDeliveredUntilTheyAreDeleted()
    {
        using var link = await LocalLink.Connect(_address);
        var queue = link.OpenQueue("p");

        await queue.Delete(Assert.Single(await queue.Receive()));

        Assert.Empty(_messages);
    }

    /// <summary>The client loads the player before it asks for events, and would miss those in between.</summary>
    [Fact]
    public async Task AQueueIsOpenedBeforeTheFirstRequestForMessages()
    {
        using var link = await LocalLink.Connect(_address);
        link.OpenQueue("p");
        await _clients.Values.Single().IsOpen.Task.WaitAsync(TimeSpan.FromSeconds(30));
    }

    /// <summary>Half a minute without them can cost the player a duel.</summary>
    [Fact]
    public async Task MessagesWhoseResponseWasLostAreSentAgainAtOnce()
    {
        var (time, delivery) = (new ManualDelays(), new TaskCompletionSource());
        using var link = await LocalLink.Connect(_address, time: time);
        var queue = link.OpenQueue("p");
        _delivery = delivery.Task;
        var lost = queue.Receive();
        await _clients.Values.Single().HasRequest.Task;
        await time.End(LocalLink.QueueTimeLimit);
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => lost);

        var received = queue.Receive();
        delivery.SetResult();
        Assert.Single(await received);

        // A request that has not arrived had no response.
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => queue.Receive(new CancellationToken(canceled: true)));
        Assert.Empty(await queue.Receive());
    }

    /// <summary>The player has seen an error and bought something else since. The network delivers the first order when it works again.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public async Task ARequestThatArrivesAfterItsClientHasGoneOnIsIgnored(bool isCancelled)
    {
        using var network = new StallingNetwork();
        using var client = new LocalLambdaClient(_address, network);
        using var end = new CancellationTokenSource();
        var order = client.Invoke("server", "", "order"u8.ToArray(), end.Token);
        if (isCancelled) await end.CancelAsync();
        else network.Break();
        await Assert.ThrowsAnyAsync<Exception>(() => order);

        network.IsStalled = false;
        await client.Invoke("server", "", "next order"u8.ToArray());
        Assert.Equal(HttpStatusCode.Gone, await network.DeliverLate());
        Assert.Equal("next order", Assert.Single(_functions.Calls).Payload);
    }

    /// <summary>The player has signed in again, so the response to the former request is never read.</summary>
    [Fact]
    public async Task AQueueThatIsOpenedAgainReceivesWhatTheFormerOneHasWaitedFor()
    {
        var arrival = new TaskCompletionSource();
        _delivery = arrival.Task;
        using var link = await LocalLink.Connect(_address);
        using var end = new CancellationTokenSource();
        var former = link.OpenQueue("p").Receive(end.Token);
        await _clients.Values.Single().HasRequest.Task;
        await end.CancelAsync();
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => former);

        var messages = link.OpenQueue("p").Receive();
        arrival.SetResult();
        Assert.Single(await messages);
    }

    /// <summary>The server counts a player as offline who does not ask for new messages.</summary>
    [Fact]
    public async Task ARetryAfterALostEmptyResponseAsksForNewMessages()
    {
        var (delivery, end) = (new TaskCompletionSource(), new CancellationTokenSource());
        using var link = await LocalLink.Connect(_address);
        var queue = link.OpenQueue("p");
        (_delivery, _) = (delivery.Task, _messages.Remove(_messages[0]));
        var lost = queue.Receive(end.Token);
        await _clients.Values.Single().HasRequest.Task;
        end.Cancel();
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => lost);
        delivery.SetResult();

        _messages.Add(new("2", "new"));
        Assert.Single(await queue.Receive());
    }

    /// <summary>The server's machine has crashed, or this one has slept: the connection looks open, but is dead. Or it is only slow, and needs more time.</summary>
    [Fact]
    public async Task RequestsForMessagesOnADeadConnectionTimeOutAfterALongerTime()
    {
        var time = new ManualDelays();
        using var link = await LocalLink.Connect(_address, time: time);
        _delivery = Task.Delay(Timeout.Infinite);
        foreach (var limit in new[] { LocalLink.QueueTimeLimit, 2 * LocalLink.QueueTimeLimit })
        {
            var polling = link.OpenQueue("p").Receive();
            await time.End(limit).WaitAsync(TimeSpan.FromSeconds(30));
            await Assert.ThrowsAnyAsync<OperationCanceledException>(() => polling.WaitAsync(TimeSpan.FromSeconds(30)));
        }
    }

    /// <summary>Otherwise, the player would wait for an answer that never comes.</summary>
    [Theory]
    [InlineData("http://localhost:5020", true)]
    [InlineData("http://10.0.0.7:5020/0123456789abcdef/", false)]
    public void OnlyAServerOnThisMachineMayBePausedInADebugger(string address, bool hasTime)
    {
        using var link = new CloudLink(FakeCloud.EntryPoint, beside: new(new(address)));
        Assert.Equal(hasTime, link.TimeLimit > IBackEndLink.DefaultTimeLimit);
    }

    [Fact]
    public async Task AnInvalidCallIsRefusedAndTheServerContinues()
    {
        using var http = new HttpClient { BaseAddress = _address };
        http.DefaultRequestHeaders.Add("X-Client", new string('a', 64));

        Assert.Equal(HttpStatusCode.BadRequest, (await http.GetAsync("lambda")).StatusCode);
        foreach (var body in new[] { "", "{", "[]", """{"FunctionName":"server"}""", """{"FunctionName":"server","Payload":"no Base64!"}""" })
            Assert.Equal(HttpStatusCode.BadRequest, (await http.PostAsync("lambda", new StringContent(body))).StatusCode);
        Assert.Equal(HttpStatusCode.RequestEntityTooLarge, (await http.PostAsync("lambda", new ByteArrayContent(new byte[10 << 20]))).StatusCode);
        http.DefaultRequestHeaders.Clear();
        Assert.Equal(HttpStatusCode.BadRequest, (await http.PostAsync("lambda", new StringContent("{}"))).StatusCode);

        Assert.Empty(_functions.Calls);
        using var link = await LocalLink.Connect(_address);
    }

    /// <summary>Clients that send large calls slowly delay other large calls for a while, but never small ones.</summary>
    [Fact]
    public async Task OnlyAFewLargeCallsAreReadAtATime()
    {
        using var link = await LocalLink.Connect(_address);
        var held = Enumerable.Range(0, 4).Select(_ => HoldLargeCall()).ToArray();
        Task<FunctionAnswer> large;
        // The server may not have started to read all four yet.
        for (var tries = 20; ; tries--)
        {
            large = link.Functions.Invoke("server", "", new byte[100_000]);
            if (await Task.WhenAny(large, Task.Delay(500)) != large) break;
            Assert.True(tries > 0, "A fifth large call was answered while four were still being read.");
        }
        Assert.Equal("small", Encoding.UTF8.GetString((await link.Functions.Invoke("server", "", "small"u8.ToArray())).Payload));
        Assert.False(large.IsCompleted);

        foreach (var client in held) client.Dispose();
        Assert.Null((await large).FunctionError);
    }

    /// <summary>Starts a large call whose body never arrives.</summary>
    private TcpClient HoldLargeCall()
    {
        var client = new TcpClient(_address.Host, _address.Port);
        client.GetStream().Write(Encoding.ASCII.GetBytes(
            $"POST {_address.AbsolutePath}lambda HTTP/1.1\r\nHost: {_address.Authority}\r\nX-Client: {new string('b', 64)}\r\nContent-Length: 200000\r\n\r\n"));
        return client;
    }

    /// <summary>Web frameworks answer with status 500 for a function that has failed.</summary>
    [Fact]
    public async Task TheErrorOfAFunctionIsReadWhateverTheStatus()
    {
        var address = FreePort.Address();
        using var server = new HttpListener { Prefixes = { address.ToString() } };
        server.Start();
        using var client = new LocalLambdaClient(address);

        Assert.Equal("Unhandled", (await Ask("""{"Payload":"e30=","FunctionError":"Unhandled"}""")).FunctionError);
        Assert.Equal(HttpStatusCode.InternalServerError, (await Assert.ThrowsAsync<HttpRequestException>(() => Ask("no JSON"))).StatusCode);

        async Task<FunctionAnswer> Ask(string answer)
        {
            var call = client.Invoke("server", "", Array.Empty<byte>());
            var response = (await server.GetContextAsync()).Response;
            response.StatusCode = (int)HttpStatusCode.InternalServerError;
            response.Close(Encoding.UTF8.GetBytes(answer), willBlock: false);
            return await call;
        }
    }

    /// <param name="isPortOpen">Whether the port is still open, as for a moment after the server has stopped.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task AnUnavailableServerIsABrokenConnection(bool isPortOpen)
    {
        using var port = new HttpListener();
        port.Prefixes.Add($"http://{_address.Authority}/other/");
        if (isPortOpen) port.Start();
        _server.Dispose();

        var error = await Assert.ThrowsAsync<HttpRequestException>(() => LocalLink.Connect(_address));
        Assert.Equal((HttpRequestError.ConnectionError, null), (error.HttpRequestError, error.StatusCode));
    }

    [Theory]
    [InlineData("http://localhost:5020", true)]
    [InlineData("http://127.0.0.1:5020/0123456789abcdef/", true)]
    [InlineData("http://10.0.0.7:5020/0123456789abcdef/", true)]
    [InlineData("http://10.0.0.7:5020/", false)]
    [InlineData("ftp://localhost", false)]
    [InlineData("localhost", false)]
    public void SecretsAreOnlySentToThisMachineOrToASecretPath(string address, bool isAllowed)
    {
        if (isAllowed) Assert.Equal(new Uri(address), LocalLink.Check(address));
        else Assert.Throws<ArgumentException>(() => LocalLink.Check(address));
    }

    private sealed class Link(IFunctionInvoker functions, List<QueuedMessage> messages, Func<Task> deliver) : IBackEndLink, IMessageQueue
    {
        private readonly HashSet<QueuedMessage> _delivered = [];

        /// <summary>Completed by the first request for messages.</summary>
        public TaskCompletionSource HasRequest { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);

        public Version AppVersion => new(1, 2);
        public IReadOnlyList<string> RaceServerRegions => ["eu"];
        public IFunctionInvoker Functions => functions;

        /// <summary>Completed when the queue is opened.</summary>
        public TaskCompletionSource IsOpen { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);

        public IMessageQueue OpenQueue(string name)
        {
            IsOpen.TrySetResult();
            return this;
        }

        /// <summary>Delivers each message once.</summary>
        public async Task<IReadOnlyList<QueuedMessage>> Receive(CancellationToken cancellation = default)
        {
            QueuedMessage[] next = [.. messages.Where(_delivered.Add)];
            HasRequest.TrySetResult();
            await deliver();
            return next;
        }

        public Task Delete(QueuedMessage message)
        {
            messages.Remove(message);
            return Task.CompletedTask;
        }
    }

    /// <summary>Holds up the first request, and delivers it later.</summary>
    private sealed class StallingNetwork() : DelegatingHandler(new SocketsHttpHandler())
    {
        private readonly TaskCompletionSource<HttpResponseMessage> _broken = new();
        private (Uri Address, string Client, string Body) _held;

        public bool IsStalled { get; set; } = true;

        public void Break() => _broken.SetException(new HttpRequestException(HttpRequestError.ResponseEnded, "The connection broke."));

        public async Task<HttpStatusCode> DeliverLate()
        {
            using var request = new HttpRequestMessage(HttpMethod.Post, _held.Address) { Content = new StringContent(_held.Body, Encoding.UTF8, "application/json") };
            request.Headers.Add("X-Client", _held.Client);
            using var response = await base.SendAsync(request, default);
            return response.StatusCode;
        }

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation)
        {
            if (!IsStalled) return await base.SendAsync(request, cancellation);
            _held = (request.RequestUri!, request.Headers.GetValues("X-Client").Single(), await request.Content!.ReadAsStringAsync(cancellation));
            return await _broken.Task.WaitAsync(cancellation);
        }
    }

    private sealed class StoppingServer : HttpMessageHandler
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation) => Task.FromResult(new HttpResponseMessage(HttpStatusCode.OK));
    }
}
