using System.Collections;
using QVX.BackEnd;
using QVX.Serialization;

namespace QVX.Tests;

public sealed class CityFileTests
{
    /// <summary>After a failed change, the city is restored from a copy, and the file is written from a copy as well: both must be complete.</summary>
    [Fact]
    public void AFailedChangeLeavesTheCityUnchanged()
    {
        using var city = new TestBackEnd();
        city.Core.City.Change(file =>
        {
            file.Users["ann"] = [new()];
            file.Readmitted["ben"] = "ann";
            file.Accounts["account"] = new("ann");
            file.Cards["ann"] = new() { Name = "Ann" };
            file.Clubs["OWLS"] = new() { Victories = 3 };
            file.ClubLeavers["ben"] = city.Time.Now;
            Assert.All(Parts(file), Assert.NotEmpty); // including collections that are added in future
            return true;
        });
        var before = city.Core.City.Read(Serializer.SerializeToJson);

        Assert.Throws<IOException>(() => city.Core.City.Change<bool>(file =>
        {
            foreach (var part in Parts(file)) part.Clear();
            throw new IOException("The disk is full.");
        }));
        Assert.Equal(before, city.Core.City.Read(Serializer.SerializeToJson));
    }

    /// <summary>Older versions kept both in the city's file, which may be saved at any moment.</summary>
    [Fact]
    public void ACrashAfterAnUpgradeLosesNeitherChatNorUnsettledDuels()
    {
        using var city = new TestBackEnd();
        city.Core.City.Change(file => (file.Rooms, file.Outcomes) = (new() { ["OWLS"] = [] }, new() { ["duel"] = new(null!, [], null, []) }));
        for (var start = 0; start < 2; start++)
        {
            city.Restart();
            city.Core.City.Change(static file => file.Cards.TryAdd("ann", new()));
        }
        Assert.True(city.Core.ChatLog.Read(static chat => chat.Rooms.ContainsKey("OWLS")));
        Assert.True(city.Core.UnsettledDuels.Read(static duels => duels.Outcomes.ContainsKey("duel")));
    }

    /// <summary>On a slow disk, each call would otherwise block another thread.</summary>
    [Fact]
    public void ASaveInProgressDoesNotBlockTheNextBeat()
    {
        var files = new CrashingFolder();
        using var city = new TestBackEnd(files);
        var later = city.Time.Now + TimeSpan.FromMinutes(1);
        city.Core.City.ChangeAndSaveLater(city.Time.Now, file => { file.Users["ann"] = []; });

        var hasEnded = false;
        files.OnNextWrite = () => hasEnded = Task.Run(() => city.Core.City.Tick(later)).Wait(TimeSpan.FromMinutes(1));
        city.Core.City.Tick(later);
        Assert.True(hasEnded);
    }

    private static IEnumerable<IDictionary> Parts(CityFile file) => typeof(CityFile).GetProperties().Select(part => part.GetValue(file)).OfType<IDictionary>();
}
