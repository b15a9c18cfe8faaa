using System.Net;
using Lanternfold.EventTracker;
using Newtonsoft.Json;

namespace QVX.Tests.Analytics;

public sealed class EventTrackerTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("events").FullName;
    private readonly TestCollector _collector = new();

    private string LogFile => Path.Combine(_folder, "events.log");

    public void Dispose()
    {
        _collector.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void OnlyAttributesWithAValueAreSent()
    {
        var evt = new Event("race", TimeSpan.Zero, new EventAttributes
        {
            { "zero", 0 }, { "no", false }, { "nothing", (string?)null }, { "never", default(DateTime) }, { "unknown", (int?)null }, { "first", DayOfWeek.Sunday },
            { "empty", "" }, { "minus", -1 }, { "known", (int?)0 }, { "day", new DateTime(2024, 3, 5, 7, 8, 9) }, { "time", TimeSpan.FromSeconds(90) },
            { "car", new EventAttributes { { "id", "x" }, { "class", 3 } } }, { "minus", 5 },
        });

        Assert.Equal("""{"empty":"","minus":5,"known":0,"day":"2024-03-05T07:08:09","time":90,"car_id":"x","car_class":3}""", JsonConvert.SerializeObject(evt.Attributes));
    }

    [Fact]
    public async Task EventsWaitForTheSetUpAndAreThenSentInOrder()
    {
        var setup = new EventCollectorDummy();
        var tracked = Enumerable.Range(0, 3).Select(i => setup.Track($"early {i}", TimeSpan.FromSeconds(i), null)).ToArray();
        Assert.All(tracked, task => Assert.IsType<EventException.SetupPending>(task.Exception!.InnerException));

        var collector = Collect(new EventAttributes { { "car_id", "of all" }, { "screen", "garage" } });
        await setup.TrackAll(collector);
        await setup.Track("late", TimeSpan.FromSeconds(9), new EventAttributes { { "car_id", "its own" } });
        await collector.Flush();

        Assert.Equal(["early 0", "early 1", "early 2", "late"], _collector.Names);
        Assert.Equal("""{"event_name":"late","client_time":9,"car_id":"its own","screen":"garage"}""", _collector.Events[3].ToString(Formatting.None));
        Assert.Equal("Basic secret", _collector.LastAuthorization);
        await collector.Flush(); // without new events, no request is sent
        Assert.Equal(1, _collector.Requests);
    }

    [Fact]
    public async Task EventsThatDidNotArriveAreSentAgainOnce()
    {
        var collector = Collect();
        await collector.Track("one", default, null);
        _collector.IsAway = true;
        await Assert.ThrowsAsync<HttpRequestException>(collector.Flush);
        await collector.Track("two", default, null);
        _collector.IsAway = false;

        collector = Collect(); // as after a crash and a restart of the game
        await collector.Flush();
        await collector.Flush();

        Assert.Equal(["one", "two"], _collector.Names);
        Assert.Empty(Directory.GetFiles(_folder));
    }

    [Theory, InlineData(HttpStatusCode.RequestEntityTooLarge), InlineData(HttpStatusCode.UnprocessableEntity)]
    public async Task EventsThatAreAlwaysRefusedDoNotBlockOthers(HttpStatusCode refusal)
    {
        var collector = Collect();
        await collector.Track("wrong", default, null);
        _collector.Status = refusal;
        await Assert.ThrowsAsync<HttpRequestException>(collector.Flush);
        _collector.Status = HttpStatusCode.OK;
        await collector.Track("next", default, null);
        await collector.Flush();
        await collector.Flush();
        Assert.Equal(["next"], _collector.Names);
    }

    [Fact]
    public async Task EventsThatMayHaveArrivedAreNotSentAgain()
    {
        var buffer = new JsonFileBuffer(new(LogFile));
        buffer.Stash(new Event("sent", default, new EventAttributes()));
        buffer.Flush(); // the game crashes here

        var collector = Collect();
        await collector.Track("new", default, null);
        await collector.Flush();
        await collector.Flush();

        Assert.Equal(["new"], _collector.Names);
        Assert.Empty(Directory.GetFiles(_folder));
    }

    [Fact]
    public void ADamagedLineDoesNotAffectOthers()
    {
        File.WriteAllText(LogFile, """
            {"name":"good","timestamp":4102444800,"attributes":{"a":12.5,"day":"2024-03-05T07:08:09"}}

            null
            {"name":{},"timestamp":1}
            {"name":"no time"}
            {"name":"bare","timestamp":2}
            {"name":"cut o
            """);
        var buffer = new JsonFileBuffer(new(LogFile));
        buffer.Stash(new Event("next", TimeSpan.FromSeconds(3.9), new EventAttributes { { "grams", 3m } }));

        var events = buffer.Flush();

        Assert.Equal(["good 4102444800", "bare 2", "next 3"], events.Select(evt => $"{evt.Name} {evt.Timestamp.TotalSeconds}"));
        Assert.Equal("""{"a":12.5,"day":"2024-03-05T07:08:09"}""", JsonConvert.SerializeObject(events[0].Attributes));
        Assert.EndsWith("""{"name":"next","timestamp":3,"attributes":{"grams":3.0}}""" + "\n", File.ReadAllText(LogFile + "_copy"));
    }

    [Fact]
    public void TheOldestEventsAreDroppedWhileNothingCanBeSent()
    {
        var buffer = new JsonFileBuffer(new(LogFile));
        var text = new string('x', 100_000);
        for (var i = 0; i < 30; i++) buffer.Stash(new Event($"{i}", default, new EventAttributes { { "text", text } }));

        Assert.InRange(new FileInfo(LogFile).Length, 500_000, 1_300_000);
        Assert.Equal("29", buffer.Flush()[^1].Name);
    }

    private EventCollector Collect(IEventAttributes? context = null) => new(
        new JsonFileBuffer(new(LogFile)), new ConfluentRestRemote(new ConfluentRestRemoteOptions("topic", "Basic secret", null, _collector.Host, secure: false)),
        new EventTrackerInitializer(_ => Task.CompletedTask).InstallContext(context), new SequentialTaskScheduler());
}
