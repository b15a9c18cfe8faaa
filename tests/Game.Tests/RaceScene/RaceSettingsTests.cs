using Game.Debug;
using QVX.Race;
using QVX.Tools;
using Vantra;
using Vyro;

namespace QVX.Tests;

/// <summary>Must not run in parallel: these options apply to the whole process, and every game started by another test sets them.</summary>
[CollectionDefinition(nameof(RaceSettingsTests), DisableParallelization = true), Collection(nameof(RaceSettingsTests))]
[Trait("Process", "own")]
public class RaceSettingsTests
{
    [Fact]
    public void OptionsAreSavedAndDamagedOnesAreReset()
    {
        var asset = new RaceFeatureSettings { BurnoutDurationSec = 8.01f, NitroUsages = 2 };
        AppData.Preferences.Delete(RuntimeRaceSettings.Key);
        RuntimeRaceSettings.Init(asset, forceOffline: false);
        Assert.Equal((2, 400, 200), (RuntimeRaceSettings.NitroUsages, RuntimeRaceSettings.Burnout.MaxScore, RuntimeRaceSettings.Burnout.MoveToStartTicks));
        Assert.Equal(80, AppData.Preferences.GetText(RuntimeRaceSettings.Key).Length);

        RuntimeRaceSettings.Reset(RuntimeRaceSettings.RaceType.ServerSolo);
        RuntimeRaceSettings.NitroUsages = 5;
        RuntimeRaceSettings.Burnout.IsActive = false;
        RuntimeRaceSettings.Save();
        RuntimeRaceSettings.Init(asset, forceOffline: true);
        Assert.Equal((RuntimeRaceSettings.RaceType.Local, 5, false), (RuntimeRaceSettings.Type, RuntimeRaceSettings.NitroUsages, RuntimeRaceSettings.HasBurnout));
        Assert.True(RuntimeRaceSettings.Load());
        Assert.Equal(RuntimeRaceSettings.RaceType.ServerSolo, RuntimeRaceSettings.Type); // only overridden for one run

        var cut = Convert.ToBase64String(Convert.FromBase64String(AppData.Preferences.GetText(RuntimeRaceSettings.Key))[..34]);
        foreach (var broken in (string[])[cut, "no base64!"])
        {
            AppData.Preferences.Set(RuntimeRaceSettings.Key, broken);
            RuntimeRaceSettings.Init(asset, forceOffline: false);
            Assert.Equal((2, RuntimeRaceSettings.RaceType.Local), (RuntimeRaceSettings.NitroUsages, RuntimeRaceSettings.Type));
        }
        RuntimeRaceSettings.Burnout.IsActive = true;
    }

    [Fact]
    public void DevelopersCanEnableAutomaticShifting()
    {
        using var stage = new RaceStage(RaceStage.Settings());
        var cheat = DevelopmentTools.Cheats.Single(static cheat => cheat.Category == "Race");
        cheat.Action();
        try
        {
            Input.Feed(InputEvent.Press(Key.Space));
            stage.StepUntil(() => stage.Mode.PlayerFinishedTime > 0);
            Assert.NotEmpty(stage.Mode.PlayerRaceStats.Shifts);
        }
        finally
        {
            cheat.Action();
        }
        Assert.False(RuntimeRaceSettings.UseAutoPilot);
    }

    [Fact]
    public void AMissingPresetIsReplacedByTheDefaultOne()
    {
        CarBehaviourMoveToStartPreset first = new() { Type = CarBehaviourMoveToStartPresetType.Preset1 }, standard = new();
        var settings = new RaceFeatureSettings { MoveToStartPresets = [first, standard, first with { MaxMoveTiltAngle = 9 }] };

        Assert.Same(first, settings.GetPreset(CarBehaviourMoveToStartPresetType.Preset1));
        Assert.Same(standard, settings.GetPreset(CarBehaviourMoveToStartPresetType.Preset2));
        Assert.Throws<InvalidOperationException>(() => settings.GetPreset(CarBehaviourBurnoutPresetType.DMin));
    }
}
