using System.Diagnostics;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using QVX.UI;
using Vantra;
using static QVX.Tests.TestEvening;

namespace QVX.Tests;

/// <summary>Races from the menus to what they earn, with a real back end, driven by keys.</summary>
public sealed class LaunchedRaceTests : IDisposable
{
    private readonly TestEvening _evening = new();
    private readonly List<string> _log = [];

    static LaunchedRaceTests()
    {
        GameApp.Register();
        Catalogue.Add(typeof(GameStage).Assembly);
    }

    public LaunchedRaceTests() => Scenes.Load("Test/Empty");

    public void Dispose() => _evening.Dispose();

    [Fact]
    public void AWonCampaignRaceIsPaidAndOpensTheNext()
    {
        EngineLog.WrittenOnGameThread += m => { if (m.Kind is not (LogKind.Log or LogKind.Warning)) _log.Add(m.Text); };
        _evening.BuyFirstCar();
        var (race, coins) = (Player.GameBalance.CampaignRaces[0], Amount("soft"));
        var joined = new List<string>();
        Services.RaceEvents.RaceJoined += settings => joined.Add("joined");
        Services.RaceEvents.RaceStarted += (id, scene, settings) => joined.Add(scene);
        Services.RaceEvents.RaceEnd += end => joined.Add($"won {end.IsWin}");
        var mode = Player.GameBalance.GetRaceByMode(RaceMode.Campaign);

        Task<bool>[] presses = [Services.Races.RunRace(mode, race), Services.Races.RunRace(mode, race)];
        Until(() => Screens.CurrentScreen is HUDScreen { IsActive: true });
        Assert.Equal([true, false], presses.Select(press => press.Result));
        Assert.Equal((race.Opponent.Car.AssetName, Player.CurrentCar!.State.Balance.AssetName), (DragRace.Current!.CarOpponentName, DragRace.Current.CarPlayerName));
        Drive();
        Until(() => Amount("soft") > coins);

        Assert.Equal(["joined", race.RaceTrack.SceneName, "won True"], joined);
        Assert.Equal(new CampaignRace(race), Player.PlayerState.CampaignProgress.LatestPassedRace);
        Assert.True(Player.CurrentCar!.State.DurabilityState.DurabilityPercentage < 1);
        _evening.Session.AssertSame();
    }

    /// <summary>To the finish, as well as one can: revs near the green at the line, then each gear in time.</summary>
    private void Drive()
    {
        const double pause = .6;
        var (mode, gear) = (DragRace.Current!.DragRaceProvider, HUDScreen.GetPresenter().Model.Gear);
        var (isHeld, shifted) = (false, 0.0);
        Until(() =>
        {
            var wants = !mode.RaceIsStarted && GameTime.Now % 1.2 < .8;
            if (wants != isHeld) Input.Feed((isHeld = wants) ? InputEvent.Press(Key.Space) : InputEvent.Release(Key.Space));
            // While the clutch slips the revs say nothing about the gear.
            if (gear is { IsEnabled: true, Grade: Grade.PERFECT or Grade.OVERREV } && mode.PlayerCar!.Vyro!.Clutch == 0 && GameTime.Now > shifted + pause)
            {
                shifted = GameTime.Now;
                Press(Key.Return);
            }
            return DragRace.Current?.IsWin is not null;
        });
    }

    private void Press(Key key)
    {
        Input.Feed(InputEvent.Press(key));
        _evening.Session.Step();
        Input.Feed(InputEvent.Release(key));
        _evening.Session.Step();
    }

    /// <summary>What other threads load comes late on a busy machine: game time alone does not end the wait.</summary>
    private void Until(Func<bool> condition)
    {
        for (var begun = Stopwatch.GetTimestamp(); !condition(); Thread.Yield())
        {
            Assert.True(Stopwatch.GetElapsedTime(begun).TotalSeconds < 25, $"It did not come to that. {string.Join(" ", Screens.Stack)} {string.Join(" ", _evening.Session.Errors)} {Services.Races} {Scenes.Active.Name} {DragRace.Current?.IsSetUp} {string.Join("\n", _log)}");
            _evening.Session.Step();
        }
    }
}
