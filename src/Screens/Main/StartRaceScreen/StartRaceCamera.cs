namespace QVX.UI;

/// <summary>Moves the car in the home scene to the left, where the cards leave space for it, and back.</summary>
public sealed class StartRaceCamera : FreeLookAxisValuesSetter
{
    protected override void OnEnable()
    {
        base.OnEnable();
        Activate("StartRace");
    }

    protected override void OnDisable() => Activate("Main");
}
