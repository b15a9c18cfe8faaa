using QVX.SerializationData.Balance;

namespace QVX.BackEnd;

/// <summary>How much dearer everything is in a car class, against the lowest. Named like the class.</summary>
public sealed class PriceFactor : BaseBalance
{
    public double Price { get; set; }
}
