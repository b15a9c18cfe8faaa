using System.Text;
using Q2X.Server.Embedded;
using QVX.BackEnd;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Remote.Serializer;

namespace QVX.Tests;

public sealed class StateFileTests
{
    private readonly MemoryFolder _files = new();
    private readonly TestClient _player;
    private TestCity _city;

    public StateFileTests()
    {
        _city = new TestCity(_files);
        _player = TestClient.SignedIn(_city);
        _player.BuyCar();
        Assert.True(_player.Execute(new PlayerFinishTutorialCommand("last")).IsSuccess);
    }

    public static TheoryData<string, Func<byte[], byte[]>> Damages => new()
    {
        { "half of it is missing", content => content[..(content.Length / 2)] },
        { "it is not Base64", content => [.. Encoding.ASCII.GetBytes("?"), .. content] },
        { "a bit has turned over", content => [.. content[..1000], (byte)(content[1000] ^ 1), .. content[1001..]] },
        { "it has the cars, but not the player", content => Change(content, stored => stored.Objects.RemoveAll(state => state is PlayerStateObject)) },
    };

    [Theory, MemberData(nameof(Damages))]
    public void ADamagedFileIsSetAsideForTheLastGoodOne(string how, Func<byte[], byte[]> damage)
    {
        _files.Write(_player.Id, damage(_files.Read(_player.Id)!));

        var again = SignInAgain();
        var notice = Assert.Single(_city.Core.Notices);
        Assert.True(notice.Kind == NoticeKind.Damaged && notice.UsedFile == _player.Id + ".last", how);
        Assert.NotNull(_files.Read(notice.File));
        Assert.Single(again.Game.Cars);
    }

    [Fact]
    public void AFileOfALaterGameWaitsForIt()
    {
        _files.Write(_player.Id, Change(_files.Read(_player.Id)!, stored => { }, format: 3));

        var interim = SignInAgain();
        Assert.Empty(interim.Game.Cars);
        Assert.Equal(new Notice(NoticeKind.Newer, _player.Id + ".newer-3", null), Assert.Single(_city.Core.Notices));

        // The later game reads it again, and puts aside what was played meanwhile.
        var later = new StateArchive(_files, _city.Time, format: 3);
        Assert.Single(later.Load<DataWrapper>(_player.Id)!.Cars);
        Assert.NotNull(_files.Read(_player.Id + ".interim"));
    }

    [Fact]
    public async Task AFileOfTheFirstFormatIsReadOn()
    {
        var old = DataSerializer.Instance.DeserializeFromString<DataWrapper>(Encoding.ASCII.GetString(_files.Read(_player.Id)!))!;
        var written = DataSerializer.Instance.SerializeAsString(new DataWrapper(old.Objects));
        _files.Write(_player.Id, Encoding.ASCII.GetBytes(written));

        var storage = new LocalStateFileStorage(_files, _city.Time);
        Assert.Single((await storage.FetchState(_player.Id))!.Cars);
        var again = SignInAgain();
        Assert.Single(again.Game.Cars);
        Assert.Empty(_city.Core.Notices);
        again.AssertSame();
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
        _city = new TestCity(_files, _city.Time.Now);
        return TestClient.SignedIn(_city, _player.InternalId);
    }

    private static byte[] Change(byte[] content, Action<DataWrapper> change, int format = 2)
    {
        var stored = DataSerializer.Instance.DeserializeFromString<DataWrapper>(Encoding.ASCII.GetString(content))!;
        change(stored);
        stored.Format = format;
        return Encoding.ASCII.GetBytes(DataSerializer.Instance.SerializeAsString(stored));
    }
}
