using Vantra;

namespace QVX.Race;

/// <summary>Escape leaves the race.</summary>
internal sealed class LeaveKey : Component
{
    protected override void Update()
    {
        if (Input.WentDown(Key.Escape) || Input.WentDown(PadButton.Back)) DragRace.Current?.Exit.Leave();
    }
}
