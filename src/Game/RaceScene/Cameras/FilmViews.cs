namespace QVX.Race;

/// <summary>
/// The views of a race's film, in its order. Metres along the strip count from the player's car, from the start or from the
/// finish line, as each says; to the left of the road's middle is positive.
/// </summary>
internal static class FilmViews
{
    private const float Horizon = .7185f;

    // From the player's car.
    public static readonly FilmView
        Ready = new(-3.4f, .45f, 6.1f, -1.7f, .52f, 2.3f, 40, .5f, .68f),
        RearEnd = new(-2.4f, .62f, 7.4f, -1.7f, .6f, 2, 44, .5f, .68f),
        Front = new(4.7f, .5f, 5.05f, .9f, .5f, 2.05f, 38, .5f, .67f),
        Face = new(6.4f, .8f, 4.4f, .2f, .62f, 1.95f, 36, .5f, .66f),
        FaceEnd = new(6.7f, 1, 6, 0, .62f, 1.85f, 36, .5f, .66f),
        Line = new(-7.1f, 1.35f, 0, 7.3f, 1.5f, 0, 50, .5f, Horizon),
        LineEnd = new(-6.5f, .95f, 0, 7.3f, 1.38f, 0, 49, .5f, .71f);

    // From the finish line.
    public static readonly FilmView
        Above = new(-1.2f, 6.1f, 0, -1.2f, 0, 0, 73),
        Passing = new(17, .55f, -.15f, -3, .9f, .1f, 40),
        Won = new(26.4f, 1, 2.2f, 17, .9f, .9f, 32, .55f),
        WonBesidePanel = Won with { FieldOfView = 30, Center = new(.7f, .5f) },
        Lost = new(8.8f, .95f, 5.6f, 17, .85f, 1.2f, 34, .7265f);

    // From the start line.
    private static readonly FilmView
        Gantry = new(-21.5f, 5.7f, 0, 14, 1.6f, 0, 50),
        OwnNose = new(3.6f, .42f, 5.4f, -1.2f, .62f, 2.25f, 30),
        RivalsNose = new(3, .5f, .1f, -1.2f, .62f, -2.2f, 34),
        Between = new(-3.4f, .35f, 0, 6, 1.35f, 0, 46, .5f, .6f);

    public const float IntroSeconds = 4;

    /// <summary>The cars wait: from the gantry down behind them, or eye to eye.</summary>
    /// <param name="line">Where each of them ends.</param>
    public static FilmView Intro(bool isEyeToEye, float seconds, in FilmView line)
    {
        const float face = 1.3f, last = IntroSeconds - 2 * face;
        if (!isEyeToEye) return FilmView.Blend(Gantry, line, FilmView.Ease(seconds / IntroSeconds));
        if (seconds < face) return OwnNose.Along(-.5f * seconds / face);
        if (seconds < 2 * face) return RivalsNose.Along(-.5f * (seconds - face) / face);
        return FilmView.Blend(Between, line, FilmView.Ease((seconds - 2 * face) / last));
    }
}
