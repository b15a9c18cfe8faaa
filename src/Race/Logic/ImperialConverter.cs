namespace QVX.Race;

public static class ImperialConverter
{
    public static float ToLbs(float kg) => kg * 2.204623f;

    public static float FromLbs(float lbs) => lbs * 0.45359236f;

    public static float ToHp(float kilowatt) => kilowatt * 1.341022f;

    public static float FromHp(float hp) => hp * 0.7456999f;

    public static float ToLbsFt(float nm) => nm * 0.7375621f;

    public static float FromLbsFt(float lbsFt) => lbsFt * 1.355818f;

    public static float ToMph(float kph) => kph * 0.6213712f;
}
