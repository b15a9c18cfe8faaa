using QVX.UI;
using Vantra;

namespace QVX.Race;

/// <summary>Where a race leads to.</summary>
public static class RaceExit
{
    private const string StartScene = "Start";

    public static void Leave() => Scenes.Load(StartScene);

    /// <summary>The same race once more.</summary>
    public static void Again() => QuickRace.Last.Start();

    public static void ShowResult(DragRace race) => RaceResultPanel.Open(race);
}
