namespace QVX.Race;

/// <summary>Grades engine speeds against an optimal one: just below it is perfect, reaching it is too late.</summary>
public static class StatisticsUtils
{
    public const float PERFECT_START_COEF = 1.22f;

    /// <param name="size">The width of one grade's window in rpm.</param>
    public static Grade CalculateRpmGrade(float rpm, float optimal, float size)
    {
        if (rpm >= optimal) return Grade.OVERREV;
        if (rpm >= optimal - size) return Grade.PERFECT;
        return rpm >= optimal - 2 * size ? Grade.GOOD : Grade.EARLY;
    }

    /// <summary>Returns a grade from 0, far below the optimum, to 4, above it. Has one grade more than <see cref="CalculateRpmGrade"/>.</summary>
    public static int CalculateRpmGradeExt(float rpm, float optimal, float size)
    {
        if (rpm >= optimal) return 4;
        if (rpm >= optimal - size) return 3;
        if (rpm >= optimal - 2 * size) return 2;
        return rpm >= optimal + size * -3 ? 1 : 0;
    }

    public static float MinOptimalLaunchRpm(float optimalLaunchRpm) => optimalLaunchRpm / PERFECT_START_COEF + 0.1f;

    public static float MaxOptimalLaunchRpm(float optimalLaunchRpm) => optimalLaunchRpm - 0.1f;
}
