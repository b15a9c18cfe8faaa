namespace Vyro.Internal;

/// <summary>Rounds to the precision that a conversion to decimal keeps: 15 digits of a double, 7 of a float.</summary>
public static class Quantize
{
    // The range of the decimal type.
    public const float MaxDecimalF = 7.9228163e28f;
    public const float MinDecimalF = -MaxDecimalF;
    public const double MaxDecimalD = 7.922816251426434e28;
    public const double MinDecimalD = -MaxDecimalD;

    public static float Quant(double v) => v switch
    {
        double.NaN => 0,
        >= MaxDecimalD => MaxDecimalF,
        <= MinDecimalD => MinDecimalF,
        _ => (float)(decimal)v,
    };

    public static float Quant(float v) => v switch
    {
        float.NaN => 0,
        >= MaxDecimalF => MaxDecimalF,
        <= MinDecimalF => MinDecimalF,
        _ => (float)(decimal)v,
    };
}
