using QVX.SerializationData.Balance;

namespace QVX.BackEnd;

/// <summary>The factor on prices in a car class, relative to the lowest one. Named like the class.</summary>
public sealed class PriceFactor : BaseBalance
{
    public double Price { get; set; }
}
