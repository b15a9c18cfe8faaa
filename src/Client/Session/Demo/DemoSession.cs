using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Game.Items;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX;

/// <summary>The made-up player's session. He is not read from anywhere, so a reload only has the services look at him again.</summary>
internal sealed class DemoSession(DemoPlayer player) : ISession
{
    public event Action? Initialized;
    public event Action<IAggregateEvent>? ServerEvent;

    public event Action<ItemAmount, ItemSource>? ItemChanged
    {
        add => player.Context.Inventory.ItemChanged += value;
        remove => player.Context.Inventory.ItemChanged -= value;
    }

    public Task ReloadUser()
    {
        Initialized?.Invoke();
        return Task.CompletedTask;
    }

    public async Task<bool> PurchaseCar(CarBalance car, Func<Task<bool>> order)
    {
        if (!await order()) return false;
        await ReloadUser();
        await player.Execute(new PlayerSelectCarCommand(player.Context.Cars[^1].Id));
        return true;
    }

    /// <summary>As if the back end had told it.</summary>
    public void Tell(IAggregateEvent evt) => ServerEvent?.Invoke(evt);
}
