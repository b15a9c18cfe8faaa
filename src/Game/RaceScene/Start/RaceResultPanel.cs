using QVX.Race;

namespace QVX.UI;

internal static class RaceResultPanel
{
    public static void Open(DragRace race) { }
}
