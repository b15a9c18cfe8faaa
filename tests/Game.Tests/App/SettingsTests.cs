using System.Diagnostics;
using System.Numerics;
using QVX.Render;
using QVX.Sound;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests;

public sealed class SettingsTests
{
    private const string Folder = "SETTINGS_TEST_FOLDER";

    [Fact]
    public void AChangeAppliesImmediately()
    {
        using var game = new GameStage();
        var settings = new SettingsData();
        SettingsApplier.Follow(settings);

        (settings.FramerateIsLimited, settings.IsMusicEnabled, settings.QualityLevel) = (true, false, QualityLevel.High);
        settings.ReportChange();

        Assert.Equal((30, QualityLevel.High), (Window.FrameRateLimit, Quality.Level));
        Assert.Equal((0, .5f), (SoundManager.Current.MusicVolume, SoundManager.Current.SfxVolume));
        Assert.Same(settings, SoundSettings.Current);
    }

    [Theory]
    [InlineData(-1, -1, "it")] // no choice yet: the desktop's language
    [InlineData(5, -1, "de")]
    [InlineData(5, 8, "fr")]
    [InlineData(99, -1, "it")]
    public void TheStoredLanguageIsUsedUnlessAnotherIsRequested(int stored, int wanted, string expected)
    {
        using var game = new GameStage();
        Locales.Selected = Locales.All[7];
        new SettingsData { CurrentLanguage = stored }.LoadLanguage(wanted);
        Assert.Equal(expected, Locales.Selected.Code);
    }

    [Fact]
    public void StoredLanguagesMatchThoseOfTheGame() => Assert.Equal(SettingsData.AvailableLanguages, Locales.All.Select(locale => locale.Code));

    [Fact]
    public void SettingsSurviveACrashAtAnyMoment()
    {
        var folder = Directory.CreateTempSubdirectory("settings-").FullName;
        try
        {
            var last = 0;
            for (var i = 0; i < 5; i++)
            {
                var start = new ProcessStartInfo(Environment.ProcessPath!, ["-explicit", "only", "-method", $"{typeof(SettingsTests).FullName}.{nameof(SavesForEver)}"])
                {
                    RedirectStandardOutput = true, RedirectStandardError = true, Environment = { [Folder] = folder },
                };
                using var writer = Process.Start(start)!;
                try
                {
                    Assert.True(SpinWait.SpinUntil(() => Read() > last || writer.HasExited, TimeSpan.FromSeconds(60)));
                    Thread.Sleep(Random.Shared.Next(20));
                }
                finally
                {
                    writer.Kill(); // it never ends by itself
                }
                writer.WaitForExit();
                var stored = Read();
                Assert.True(stored > last);
                last = stored;
            }
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }

        int Read() => PlainJson.Read<SettingsData>(new Preferences(Path.Combine(folder, "preferences.json")).GetText(SettingsData.SettingPrefs, "{}"))!.TimeChatMessage;
    }

    /// <summary>Only runs in the process that is killed.</summary>
    [Fact(Explicit = true)]
    public void SavesForEver()
    {
        if (Environment.GetEnvironmentVariable(Folder) is not { } folder) return;
        var preferences = new Preferences(Path.Combine(folder, "preferences.json"));
        var settings = PlainJson.Read<SettingsData>(preferences.GetText(SettingsData.SettingPrefs, "{}"))!;
        while (true)
        {
            settings.TimeChatMessage++;
            preferences.Set(SettingsData.SettingPrefs, PlainJson.Write(settings));
            preferences.Flush();
        }
    }
}

public sealed class ConsoleLogTests
{
    [Fact]
    public void TheLatestLinesThatPassTheFilterAreShown()
    {
        using var game = new GameStage("Gallery/Start/Log");
        game.Step();
        var log = Scenes.Find<QVX.Tools.ConsoleLogController>()!;
        for (var i = 0; i < 30; i++) log.OnLogReceived(new(LogKind.Log, $"line {i}", ""));
        Assert.Equal(Enumerable.Range(5, 25).Select(i => $"line {i}"), log.Texts);

        log.ApplyFilter("LINE 2");
        log.OnLogReceived(new(LogKind.Error, "another", ""));
        log.OnLogReceived(new(LogKind.Error, "line 2" + new string('x', 20_000), ""));
        Assert.Equal(11, log.Texts.Count());
        Assert.Equal(14_999 + " | LOG CUTTED".Length, log.Texts.Last().Length);
        log.CopyToClipBoard();
        Assert.Contains("another", Desktop.Clipboard);

        log.PauseLog();
        log.OnLogReceived(new(LogKind.Error, "line 2 unseen", ""));
        log.UnPauseLog();
        log.CopyToClipBoard();
        Assert.DoesNotContain("unseen", Desktop.Clipboard);
    }

    [Fact]
    public void TheLinesMoveToTheCornerThatIsPressed()
    {
        using var game = new GameStage("Gallery/Start/Log");
        game.Step();
        var log = Scenes.Find<QVX.Tools.ConsoleLogController>()!;
        var room = log.Object.Parent!.Get<RectTransform>()!.Size;
        foreach (var (button, corner) in ((Button, Vector2)[])[(log.ToLeftUp, new(0, 1)), (log.ToLeftBottom, new(0, 0)), (log.ToRightUp, new(1, 1)), (log.ToRightBottom, new(1, 0))])
        {
            ((IPointerClick)button).OnPointerClick(new());
            game.Step();
            var middle = log.Rect.AnchorMin * room + log.Rect.AnchoredPosition;
            Assert.Equal(corner, new Vector2(MathF.Round(middle.X / room.X), MathF.Round(middle.Y / room.Y)));
        }
    }
}
