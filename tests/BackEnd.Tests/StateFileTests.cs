using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json.Bson;
using Newtonsoft.Json.Linq;
using Q2X.Server.Embedded;
using QVX.BackEnd;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Remote.Serializer;
using QVX.Files;

namespace QVX.Tests;

public sealed class StateFileTests
{
    private readonly MemoryFolder _files = new();
    private readonly TestClient _player;
    private TestBackEnd _city;

    public StateFileTests()
    {
        _city = new TestBackEnd(_files);
        _player = TestClient.SignedIn(_city);
        _player.BuyCar();
        Assert.True(_player.Execute(new PlayerFinishTutorialCommand("last")).IsSuccess);
    }

    public static TheoryData<string, Func<byte[], byte[]>> Damages => new()
    {
        { "nothing of it is left", static _ => [] },
        { "half of it is missing", content => content[..(content.Length / 2)] },
        { "it is not Base64", content => [.. Encoding.ASCII.GetBytes("?"), .. content] },
        { "a bit has turned over", content => [.. content[..1000], (byte)(content[1000] ^ 1), .. content[1001..]] },
        { "the name is another", content => Change(content, stored => stored.Player!.State.Name = "Somebody", isSealed: false) },
        { "it is another player's", content => Change(content, stored => stored.Objects[^1] = StateObject.CreateObject<PlayerStateObject>("another", "another", stored.Player!.State)) },
        { "it has a car that nobody knows", content => Change(content, stored => stored.Objects[0] = Unknown(stored.Cars[0])) },
        { "it has the cars, but not the player", content => Change(content, stored => stored.Objects.RemoveAll(state => state is PlayerStateObject)) },
    };

    [Theory, MemberData(nameof(Damages))]
    public void ADamagedFileIsSetAsideAndReplacedByItsBackup(string how, Func<byte[], byte[]> damage)
    {
        _files.Write(_player.Id, damage(_files.Read(_player.Id)!));

        var again = SignInAgain();
        var notice = Assert.Single(_city.Core.Notices);
        Assert.True(notice.Kind == NoticeKind.Damaged && notice.UsedFile == _player.Id + ".last", how);
        Assert.NotNull(_files.Read(notice.File));
        Assert.Single(again.Game.Cars);
    }

    [Fact]
    public void OfTwoDamagedFilesTheNewerIsReported()
    {
        foreach (var name in new[] { _player.Id, _player.Id + ".last" }) _files.Write(name, Encoding.ASCII.GetBytes(name));
        SignInAgain();
        var notice = Assert.Single(_city.Core.Notices);
        Assert.Equal((_player.Id, null), (Encoding.ASCII.GetString(_files.Read(notice.File)!), notice.UsedFile));
    }

    /// <summary>Examples are a bad sector, or a game that was started as another user.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AnUnreadableFileLocksNobodyOutWhileThereIsABackup(bool isOfTheCity)
    {
        _city.Core.City.Flush();
        var files = new CrashingFolder { Unreadable = isOfTheCity ? "city" : _player.Id };
        foreach (var name in new[] { "city", _player.Id })
            foreach (var copy in new[] { name, name + ".last" }) files.Write(copy, _files.Read(name));

        _city = new TestBackEnd(files, _city.Time.Now);
        Assert.True(_city.Core.LocalPlayers.HasGame(_player.InternalId)); // checked at every start
        Assert.Single(TestClient.SignedIn(_city, _player.InternalId).Game.Cars);
        Assert.Equal(files.Unreadable, Assert.Single(_city.Core.Notices).File);
    }

    [Fact]
    public void AnUnreadableFileOfTheLastSignInLocksNobodyOut()
    {
        using var city = new TestBackEnd(new CrashingFolder { Unreadable = "signed-in" });
        Assert.Null(city.Core.LocalPlayers.FindLastUser());
    }

    [Fact]
    public void AFolderInPlaceOfAFileIsMovedAway()
    {
        var folder = new DataFolder(Directory.CreateTempSubdirectory().FullName);
        var files = new FolderFiles(folder);
        foreach (var name in new[] { "a", "b" }) File.WriteAllText(Path.Combine(Directory.CreateDirectory(folder.PathOf(name)).FullName, "photo"), "");
        Assert.Null(files.Read("a"));
        files.Write("a", "new"u8);
        files.Rename("a", "b");
        Assert.Equal("new"u8, files.Read("b")!);
        Assert.Equal(2, Directory.GetFiles(folder.Path, "photo", SearchOption.AllDirectories).Length);
        Directory.Delete(folder.Path, recursive: true);
    }

    [Fact]
    public void APlayerThatCannotBeLoadedIsNeverReplacedByANewOne()
    {
        foreach (var name in new[] { _player.Id, _player.Id + ".last" })
            _files.Write(name, Change(_files.Read(name)!, stored => stored.Objects[0] = Unknown(stored.Cars[0])));
        var before = _files.Names.ToDictionary(name => name, name => Convert.ToBase64String(_files.Read(name)!));

        _city = new TestBackEnd(_files, _city.Time.Now);
        var again = new TestClient(_city, _player.InternalId);
        for (var i = 0; i < 3; i++) Assert.ThrowsAny<Xunit.Sdk.XunitException>(again.SignIn);
        foreach (var name in new[] { _player.Id, _player.Id + ".last" }) Assert.Equal(before[name], Convert.ToBase64String(_files.Read(name)!));
    }

    [Fact]
    public void APlayerWhoseIdWasLostContinuesUnderAnotherId()
    {
        Assert.Equal(_player.Id, Assert.Single(_city.Core.LocalPlayers.GetPlayers()).Id);
        var again = new TestClient(_city, _city.Core.LocalPlayers.CreateReplacementId(_city.Core.LocalPlayers.GetPlayers()[0]));
        again.SignIn();
        Assert.Equal(_player.Id, again.Id);
        Assert.Single(again.Game.Cars);
    }

    [Fact]
    public void AFileFromANewerVersionIsKeptForIt()
    {
        _files.Write(_player.Id, Change(_files.Read(_player.Id)!, stored => { }, format: 3));

        var interim = SignInAgain();
        Assert.Empty(interim.Game.Cars);
        Assert.Equal(new Notice(NoticeKind.Newer, _player.Id + ".newer-3", null), Assert.Single(_city.Core.Notices));

        // The newer version reads it again, and sets aside what was played in between.
        var later = new StateArchive(_files, _city.Time, format: 3);
        Assert.Single(later.Load<DataWrapper>(_player.Id)!.Cars);
        Assert.NotNull(_files.Read(_player.Id + ".interim"));
    }

    /// <summary>Other programs reject a document that is followed by anything else.</summary>
    [Fact]
    public void AFileContainsASingleDocument()
    {
        var content = Convert.FromBase64String(Encoding.ASCII.GetString(_files.Read(_player.Id)!));
        Assert.Equal(content.Length, BinaryPrimitives.ReadInt32LittleEndian(content));
        var document = JObject.Load(new BsonDataReader(new MemoryStream(content)));
        Assert.Equal(("Checksum", SHA256.HashSizeInBytes), (document.Properties().Last().Name, document["Checksum"]!.ToObject<byte[]>()!.Length));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task AFileInAnOlderFormatIsStillRead(bool hasChecksumBehind)
    {
        var old = DataSerializer.Instance.DeserializeFromString<DataWrapper>(Encoding.ASCII.GetString(_files.Read(_player.Id)!))!;
        var document = DataSerializer.Instance.SerializeAsArray(new DataWrapper(old.Objects));
        if (hasChecksumBehind) document = [.. document, .. SHA256.HashData(document)];
        _files.Write(_player.Id, Encoding.ASCII.GetBytes(Convert.ToBase64String(document)));

        var storage = new LocalStateFileStorage(_files, _city.Time);
        Assert.Single((await storage.FetchState(_player.Id))!.Cars);
        var again = SignInAgain();
        Assert.Single(again.Game.Cars);
        Assert.Empty(_city.Core.Notices);
        again.AssertInSync();
    }

    [Fact]
    public async Task SingleObjectsAreReplacedInTheFile()
    {
        var storage = new LocalStateFileStorage(_files, _city.Time);
        var state = (await storage.FetchState(_player.Id))!;
        var (old, added) = (state.Cars[0], StateObject.CreateObject<CarStateObject>("added", _player.Id, new CarState("car", false, "")));
        state.Cars = [StateObject.CreateObject<CarStateObject>(old.Id, _player.Id, new CarState("other", false, "")), added];
        await storage.UpdateState(state, [old.Id, added.Id, "sold"]);

        var stored = (await storage.FetchState(_player.Id))!;
        Assert.Equal([(old.Id, "other"), ("added", "car")], stored.Cars.Select(car => (car.Id, car.State.ExternalId!)));
        Assert.Equal(_player.Game.PlayerState.Name, stored.Player.State.Name);
        Assert.Null(await storage.FetchState("nobody"));
    }

    [Theory]
    [InlineData("../city")]
    [InlineData("a/b")]
    [InlineData("")]
    [InlineData("city.last")]
    public async Task AnIdNeverLeadsToAnotherFile(string id) =>
        await Assert.ThrowsAsync<ArgumentException>(() => new LocalStateFileStorage(_files, _city.Time).FetchState(id));

    private TestClient SignInAgain()
    {
        _city = new TestBackEnd(_files, _city.Time.Now);
        return TestClient.SignedIn(_city, _player.InternalId);
    }

    private static StateObject Unknown(CarStateObject car) => StateObject.CreateObject<CarStateObject>(car.Id, car.OwnerId, new CarState("sold_out", false, ""));

    /// <param name="isSealed">Whether to update the checksum.</param>
    private static byte[] Change(byte[] content, Action<DataWrapper> change, int format = 2, bool isSealed = true)
    {
        var stored = DataSerializer.Instance.DeserializeFromString<DataWrapper>(Encoding.ASCII.GetString(content))!;
        change(stored);
        stored.Format = format;
        var document = DataSerializer.Instance.SerializeAsArray(stored);
        var seal = isSealed ? SHA256.HashData(document) : Convert.FromBase64String(Encoding.ASCII.GetString(content))[^SHA256.HashSizeInBytes..];
        return Encoding.ASCII.GetBytes(Convert.ToBase64String([.. document, .. seal]));
    }
}
