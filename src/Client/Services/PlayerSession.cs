using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Game.Items;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX;

/// <summary>The session of the one who has signed in.</summary>
internal sealed class PlayerSession(UserData user) : ISession
{
    public event Action? Initialized { add => user.OnInitialized += value; remove => user.OnInitialized -= value; }
    public event Action<IAggregateEvent>? ServerEvent { add => user.ServerEvent += value; remove => user.ServerEvent -= value; }
    public event Action<ItemAmount, ItemSource>? ItemChanged { add => user.ItemChanged += value; remove => user.ItemChanged -= value; }

    public Task ReloadUser() => user.ReloadUser();
    public Task<bool> PurchaseCar(CarBalance car, Func<Task<bool>> order) => user.PurchaseCar(car, order);
}

/// <summary>There is nobody who could play: a screen was opened by itself.</summary>
internal sealed class NoSession : ISession
{
    public event Action? Initialized { add { } remove { } }
    public event Action<IAggregateEvent>? ServerEvent { add { } remove { } }
    public event Action<ItemAmount, ItemSource>? ItemChanged { add { } remove { } }

    public Task ReloadUser() => Task.CompletedTask;
    public Task<bool> PurchaseCar(CarBalance car, Func<Task<bool>> order) => Task.FromResult(false);
}
