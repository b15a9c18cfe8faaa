namespace QVX.UI;

/// <summary>Shows the car from behind in the club's garage, to tell it from the player's own garage, which looks the same.</summary>
public sealed class ClubGarageCamera : FreeLookAxisValuesSetter
{
    protected override void OnEnable()
    {
        base.OnEnable();
        Activate("ClubGarage");
    }
}
