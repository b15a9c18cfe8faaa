using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;

namespace QVX.UI;

/// <summary>What lists of cars are sorted by. The rating here is the rarity.</summary>
public enum CompareMode
{
    ClassAscend = 1,
    ClassDescend = 2,
    RatingAscend = 3,
    RatingDescend = 4,
}

/// <summary>Sorts cars by several criteria in turn: <c>new CarComparer().AddModes(CompareMode.ClassDescend)</c>.</summary>
public sealed class CarComparer : IComparer<CarBalance>
{
    private CompareMode[] _modes = [];

    public CarComparer AddModes(params CompareMode[]? modes)
    {
        _modes = modes ?? [];
        return this;
    }

    public int Compare(CarBalance? x, CarBalance? y)
    {
        if (x is null || y is null) return 0;
        foreach (var mode in _modes)
        {
            var order = mode switch
            {
                CompareMode.ClassAscend => x.CarClass.Order.CompareTo(y.CarClass.Order),
                CompareMode.ClassDescend => y.CarClass.Order.CompareTo(x.CarClass.Order),
                CompareMode.RatingAscend => x.Rarity.Order.CompareTo(y.Rarity.Order),
                CompareMode.RatingDescend => y.Rarity.Order.CompareTo(x.Rarity.Order),
                _ => 0,
            };
            if (order != 0) return order;
        }
        return 0;
    }
}
