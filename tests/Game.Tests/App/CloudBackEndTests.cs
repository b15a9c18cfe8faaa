using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Remote.Cloud;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using QVX.UI;
using Vantra;

namespace QVX.Tests;

/// <summary>The game with a back end in the cloud, which a small web server replaces.</summary>
[Collection(nameof(StartTests))]
public sealed class CloudBackEndTests
{
    [Fact]
    public void ANewPlayerGetsACarAndWinsARace()
    {
        StandIn cloud = null!;
        using var game = new StartedGame(connect: inner => (cloud = new(inner)).Link);
        game.Stage.Until(static () => Screens.CurrentScreen is LoginScreen { IsActive: true } && !Preloader.Exist());
        var player = Services.User.Id;
        game.Stage.Finish(Services.Dealer.AwaitInit());
        Assert.True(game.Stage.Finish(Services.Dealer.PurchaseCar(Services.Dealer.GetAllCarsForSale(Services.User).Single())));
        game.Stage.Until(static () => Services.User.CurrentCar is not null);

        var mode = Services.Balance.GetRaceByMode(RaceMode.Campaign);
        game.Stage.Finish(Services.User.Execute(new Cloud.Shared.Game.Commands.StartCampaignRaceCommand(new(1, 1, 1))));
        var race = game.Stage.Finish(Services.Server.StartRace(mode.Name, mode.Mode));
        Assert.True(race.Success);
        game.Stage.Finish(Services.Server.FinishRace(race.RaceId!, 14.2f, CarRaceStats.Empty, win: true));
        game.Stage.Until(static () => Services.User.CurrentCar!.State.DurabilityState.DurabilityPercentage < 1);

        AppErrorsHandler.Report(new TimeoutException());
        game.Stage.Until(static () => Screens.CurrentScreen is ErrorPopup { IsActive: true, Planimator.Playing: false } && Screens.IsInputEnabled);
        Screens.GoBack();
        game.Stage.Until(static () => !Screens.IsInStack<ErrorPopup>() && Screens.CurrentScreen is LoginScreen { IsActive: true } && !Preloader.Exist());
        Assert.Equal((player, 1), (Services.User.Id, Services.User.Cars.Count));
    }

    private sealed class StandIn : IDisposable
    {
        private readonly HttpListener _listener = new();
        private readonly Dictionary<string, IMessageQueue> _queues = [];
        private readonly IBackEndLink _inner;

        public StandIn(IBackEndLink inner)
        {
            _inner = inner;
            using var port = new TcpListener(IPAddress.Loopback, 0);
            port.Start();
            var address = new Uri($"http://{port.LocalEndpoint}/");
            port.Stop();
            _listener.Prefixes.Add(address.ToString());
            _listener.Start();
            _ = Listen();
            var arn = "arn:aws:lambda:eu-west-1:42:function:game";
            Link = new(new("dev", "secret", "key", arn, arn, arn, ["eu"], [$"{address}balance"]) { Version = inner.AppVersion }, address);
        }

        public CloudLink Link { get; }

        public void Dispose() => _listener.Close();

        private async Task Listen()
        {
            while (_listener.IsListening) _ = Serve(await _listener.GetContextAsync());
        }

        private async Task Serve(HttpListenerContext http)
        {
            try
            {
                var body = new MemoryStream();
                await http.Request.InputStream.CopyToAsync(body);
                var answer = await Answer(http, body.ToArray());
                http.Response.ContentLength64 = answer.Length;
                await http.Response.OutputStream.WriteAsync(answer);
                http.Response.Close();
            }
            catch (Exception)
            {
                http.Response.StatusCode = 500;
                http.Response.Close();
            }
        }

        private async Task<byte[]> Answer(HttpListenerContext http, byte[] body)
        {
            if (http.Request.Url!.AbsolutePath == "/balance") return GameContent.ReadPackage().Data.ToArray();
            if (http.Request.Headers["X-Amz-Target"] is { } target)
            {
                var request = JObject.Parse(Encoding.UTF8.GetString(body));
                var name = ((string)request["QueueUrl"]!).Split('/')[^1].Replace("-" + _inner.AppVersion.ToString().Replace('.', '-'), "");
                IMessageQueue queue;
                lock (_queues) if (!_queues.TryGetValue(name, out queue!)) _queues[name] = queue = _inner.OpenQueue(name);
                if (target.EndsWith("DeleteMessage"))
                {
                    await queue.Delete(new((string)request["ReceiptHandle"]!, ""));
                    return "{}"u8.ToArray();
                }
                var messages = (await queue.Receive()).Select(m => new { MessageId = m.Receipt, ReceiptHandle = m.Receipt, m.Body, MD5OfBody = Convert.ToHexString(MD5.HashData(Encoding.UTF8.GetBytes(m.Body))).ToLowerInvariant() });
                return Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(new { Messages = messages }));
            }
            var function = Uri.UnescapeDataString(http.Request.RawUrl!.Split('/')[3]);
            var context = Encoding.UTF8.GetString(Convert.FromBase64String(http.Request.Headers["X-Amz-Client-Context"]!));
            var answer = await _inner.Functions.Invoke(function, context, body);
            if (answer.FunctionError is { } error) http.Response.AddHeader("X-Amz-Function-Error", error);
            return answer.Payload;
        }
    }
}
