using System.Globalization;
using System.Numerics;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game;
using QVX.Render;
using QVX.Tutorial.Requirements;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests;

/// <summary>Code that needs the whole game around it.</summary>
public sealed class GamePiecesTests : IDisposable
{
    private readonly GameStage _game = new();

    public void Dispose() => _game.Dispose();

    private static GameContext Player => Services.User.Game;

    [Fact]
    public void AnOnScreenPedalTakesHalfASecondToMoveDownAndUp()
    {
        var pedal = new TouchInputAxis();
        Scenes.Active.Add(new SceneObject("canvas") { new Canvas(), new SceneObject("pedal") { Place.At(0, 0, 100, 100), new Panel(), pedal } });
        _game.Step();
        var place = new Vector2(50, Window.Size.Y - 50);
        Input.Feed(InputEvent.Down(place));
        _game.Run(.25);
        Assert.InRange(pedal.Value, .4f, .6f);
        Input.Feed(InputEvent.Move(place + new Vector2(500, 0)));
        _game.Run(.6);
        Assert.Equal(0, pedal.Value);
        Input.Feed(InputEvent.Move(place)); // the finger has stayed on the screen
        _game.Run(.6);
        Assert.Equal(1, pedal.Value);
    }

    [Fact]
    public void VariablesAreRestoredAsTheyWereStored()
    {
        var key = Guid.NewGuid().ToString();
        Assert.False(new PlayerPrefVariables.PrefVar(key + "flag", false).Bool);
        Assert.False(new PlayerPrefVariables.PrefVar(key + "flag", true).Bool);
        new PlayerPrefVariables.PrefIntsArr(key + "list", [3, -1]).AddInt(3);
        Assert.Equal([3, -1], new PlayerPrefVariables.PrefIntsArr(key + "list").IntsArr);
        var words = new PlayerPrefVariables.PrefStringDictionary(key + "words", new() { ["a"] = "b c" });
        words.AddKeyValuePair("d", "");
        Assert.Equal(new() { ["a"] = "b c", ["d"] = "" }, new PlayerPrefVariables.PrefStringDictionary(key + "words").Dictionary);
        Assert.Throws<ArgumentException>(() => words.AddKeyValuePair("e", "f|g"));
        var bits = new PlayerPrefVariables.PrefBoolsArr(key + "bits") { [7] = true };
        Assert.Equal((true, false), (bits[7], bits[0]));
        Assert.Throws<IndexOutOfRangeException>(() => bits[8]);
    }

    [Theory]
    [InlineData("2026-05-06T07:08:09", "2026-05-06T07:08:09")]
    [InlineData("0001-01-01T00:00:00", "0001-01-01T00:00:00")] // never
    [InlineData("2040-01-01T00:00:00", "2038-01-19T03:14:07")]
    public void DatesAreRestoredAsFarAsTheyCanBeStored(string date, string expected) =>
        Assert.Equal(expected, new PlayerPrefVariables.PrefDateTime(Guid.NewGuid().ToString(), DateTime.Parse(date, CultureInfo.InvariantCulture)).DateTime.ToString("s"));

    [Fact]
    public void APlayersStateIsRestoredWithTheVersionThatSavedIt()
    {
        IStateStorage storage = new PrefsStateStorage(TaskScheduler.FromCurrentSynchronizationContext());
        Assert.Equal((null, new Version(0, 0, 0)), (_game.Finish(storage.GetState()), _game.Finish(storage.GetStateVersion())));

        var state = NewPlayer.Create("me", _game.Finish(GameContent.LoadAsync()), new CloudServerTimeProvider()).StateSnapshot;
        _game.Finish(storage.Save(state));
        Assert.Equal(state.PlayerContext.RevealTime, _game.Finish(storage.GetState())!.PlayerContext.RevealTime);
        Assert.Equal(Version.Parse(AppConfig.Version), _game.Finish(storage.GetStateVersion()));

        StorageData.SavePrefsRaw("yk.stateVer", "damaged");
        Assert.Null(_game.Finish(storage.GetStateVersion()));
        _game.Finish(storage.ResetState());
        Assert.Null(_game.Finish(storage.GetState()));
    }

    [Theory]
    [InlineData("{\"Version\":\"1.4\"}", true, "1.4")]
    [InlineData("{\"Version\":", false, "")]
    [InlineData("", false, "")]
    public void ADamagedRecordIsReplacedByANewOne(string text, bool isRead, string version)
    {
        Assert.Equal(isRead, JsonUtilities.TryDeserializeJson<AppConfigData>(text, out var data));
        Assert.Equal(version, data.Version);
    }

    /// <summary>Without a back end, the stub bets as much as the player. Expected: the pending stake, the bank, and whether betting is over.</summary>
    [Theory]
    [InlineData("10", "10 20 False")]
    [InlineData("10 10", "0 40 True")]
    [InlineData("10 5", "10 20 True")]
    [InlineData("10 25", "15 50 False")]
    public void TheStubPlaysBothSides(string bets, string expected)
    {
        _game.Finish(DemoPlayer.SignIn());
        var (soft, hard) = (Player.GameBalance.GetItem("soft")!, Player.GameBalance.GetItem("hard")!);
        var stub = new PvpDuelsDataStub(new(hard, 5), new(soft, 1000));
        foreach (var bet in bets.Split(' ')) _game.Finish(stub.MakeStake(new(soft, int.Parse(bet))));
        var pod = _game.Finish(stub.WaitForMyTurn()).Stakes!;
        Assert.Equal(expected, $"{pod.PendingStake!.Amount} {pod.CurrentlyConfirmedBank!.Amount} {pod.Finished}");
        Assert.Equal((Player.PlayerId, 2), (pod.PlayerIdTurn, pod.MaxStakes!.Count));
    }

    [Fact]
    public void TheNextRaceIsTheSelectedOneAsLongAsThereIsASelection()
    {
        _game.Finish(DemoPlayer.SignIn());
        var (races, progress) = (Player.GameBalance.CampaignRaces, Player.PlayerState.CampaignProgress);
        progress.CurrentRace = progress.LatestPassedRace = new(races[0]);
        Assert.Equal([races[0].Name], ToCome());

        _game.Finish(CampaignRacesScreen.Open(races[1].CampaignChapter));
        Assert.Equal([races[1].Name], ToCome());
        progress.CurrentRace = new(99, 1, 1);
        Assert.Empty(ToCome());

        IEnumerable<string> ToCome() => races.Select(race => race.Name).Where(name => new CampaignRaceRequirement { CampaignRaceName = name }.Check());
    }
}
