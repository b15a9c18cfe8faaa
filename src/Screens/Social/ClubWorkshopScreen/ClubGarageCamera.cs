namespace QVX.UI;

/// <summary>The club has a garage like the player's own. There the car is seen from behind, so that the two are not mixed up.</summary>
public sealed class ClubGarageCamera : FreeLookAxisValuesSetter
{
    protected override void OnEnable()
    {
        base.OnEnable();
        Activate("ClubGarage");
    }
}
