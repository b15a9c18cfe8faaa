using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Game.Items;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX;

/// <summary>What services are told of the one who plays, and have done for him, besides <see cref="IPlayer"/>. A made-up player has his own.</summary>
internal interface ISession
{
    /// <summary>The player's data was read: at the sign-in, and again after each reload.</summary>
    event Action? Initialized;

    event Action<IAggregateEvent>? ServerEvent;

    /// <summary>Of the inventory that he has now, also after a reload.</summary>
    event Action<ItemAmount, ItemSource>? ItemChanged;

    /// <summary>Reads him anew.</summary>
    Task ReloadUser();

    /// <summary>Buys a car and puts him into it.</summary>
    /// <param name="order">False when nothing was issued.</param>
    Task<bool> PurchaseCar(CarBalance car, Func<Task<bool>> order);
}
