using QVX.Race;
using QVX.UI;
using Vantra;
using Vantra.Audio;

namespace QVX.Tools;

/// <summary>Drives a whole race as a player would, and records its sound.</summary>
public static class RaceRecording
{
    private const double Frame = 1 / 60.0;

    /// <summary>Longer than any race with its result.</summary>
    private const double MaxSeconds = 90;

    /// <param name="watch">Called after every frame.</param>
    /// <returns>Whether the player won.</returns>
    public static bool Make(QuickRace race, Recording recording, Action<DragRace>? watch = null)
    {
        Scenes.Load(QuickRace.SceneName);
        recording.Run(.5);
        race.Start();
        var driver = new ScriptedDriver();
        double? end = null;
        while (recording.Seconds < (end ?? MaxSeconds))
        {
            recording.Step(Frame);
            if (DragRace.Current is not { IsSetUp: true } current) continue;
            driver.Drive(current, Frame);
            watch?.Invoke(current);
            if (current.IsWin is not null) end ??= recording.Seconds + 3;
        }
        return DragRace.Current?.IsWin == true;
    }
}
