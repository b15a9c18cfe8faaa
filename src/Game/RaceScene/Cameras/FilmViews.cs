namespace QVX.Race;

/// <summary>
/// The views of a race, in the order of its film. Positions along the strip are in metres from the point that each group names; those
/// to the left of the road's middle are positive.
/// </summary>
internal static class FilmViews
{
    /// <summary>Height of the horizon while the cars wait. Any higher, and the street lamps on both sides would cover words of the race bar.</summary>
    private const float Horizon = .7f;

    // From the start line.
    public static readonly FilmView
        Grid = new(-32, 3, 0, 0, 1, 0, 50),
        Gantry = new(-21.5f, 5.7f, 0, 14, 1.6f, 0, 50),
        OwnNose = new(3.6f, .42f, 5.4f, -1.2f, .62f, 2.25f, 30),
        RivalsNose = new(3, .5f, .1f, -1.2f, .62f, -2.2f, 34),
        Between = new(-3.4f, .35f, 0, 6, 1.35f, 0, 46, .5f, .6f);

    // Relative to the driven wheel, so that it is in the picture for every car.
    public static readonly FilmView
        Rear = new(-2.1f, .45f, 6.1f, -.4f, .52f, 2.3f, 40, .5f, .68f),
        RearEnd = new(-1.1f, .62f, 7.4f, -.4f, .6f, 2, 44, .5f, .68f),
        Front = new(3.45f, .5f, 5.05f, -.35f, .5f, 2.05f, 38, .5f, .67f),
        FrontEnd = new(5.15f, .8f, 4.4f, -1.05f, .62f, 1.95f, 36, .5f, .66f);

    // Relative to the player's car.
    public static readonly FilmView
        Face = new(6.4f, .8f, 4.4f, .2f, .62f, 1.95f, 36, .5f, .66f),
        FaceEnd = new(6.7f, 1, 6, 0, .62f, 1.85f, 36, .5f, .66f),
        Line = new(-7.1f, 1.35f, 0, 7.3f, 1.5f, 0, 50, .5f, Horizon),
        LineEnd = new(-6.5f, .95f, 0, 7.3f, 1.38f, 0, 49, .5f, .71f);

    // Relative to the finish line.
    public static readonly FilmView
        Across = new(0, 4.7f, -9, 0, 1.4f, 2, 60, .5f, .58f), // over the nearer car
        Passing = new(17, .55f, -.15f, -3, .9f, .1f, 40);
}
