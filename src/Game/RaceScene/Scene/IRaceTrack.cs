namespace QVX.Race;

/// <summary>What lies round a race and depends on it: the road's length, the finish, the weather.</summary>
public interface IRaceTrack
{
    /// <summary>Once, before the cars stand.</summary>
    /// <param name="distance">Metres.</param>
    void Prepare(float distance, bool isWetAsphalt);
}
