namespace QVX.UI;

/// <summary>Moves the car at home to the left, where the races leave it room, and back.</summary>
public sealed class StartRaceCamera : FreeLookAxisValuesSetter
{
    protected override void OnEnable()
    {
        base.OnEnable();
        Activate("StartRace");
    }

    protected override void OnDisable() => Activate("Main");
}
