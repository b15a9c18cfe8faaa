using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX;

// Actions that many screens offer.
public partial class UserData
{
    /// <summary>Raised when all tunings of a car are applied.</summary>
    public event Action? TuningsApplied;

    /// <summary>Raised with the id and the name of the car's model, and whether it is the player's first car.</summary>
    public event Action<string, string, bool>? OnCarBought;

    public void SelectCar(string? carObjectId) => Execute(new PlayerSelectCarCommand(carObjectId)).Forget();

    /// <summary>Buys a car and selects it.</summary>
    /// <param name="order">Places the order; false when nothing was issued.</param>
    public virtual async Task<bool> PurchaseCar(CarBalance car, Func<Task<bool>> order)
    {
        var owned = Game.Cars.Select(own => own.Id).ToHashSet();
        var isFirst = string.IsNullOrEmpty(CurrentCar?.Id);
        if (!await order()) return false;
        // Failures pass to the caller: the connection was lost, not the car.
        if (!(await ReloadUser().TryExecute()).IsSuccess) await ReloadUser();
        if (Game.Cars.Find(own => !owned.Contains(own.Id) && own.State.Balance.Id == car.Id) is not { } bought)
        {
            Log.Error($"Can't find new car after purchase: {car.Id}!");
            return false;
        }
        Log.Debug($"Choosing a car after purchase: {car.Id}, id: {bought.Id}");
        OnCarBought.TryInvoke(car.Id, car.Name, isFirst);
        SelectCar(bought.Id);
        return true;
    }

    /// <summary>
    /// Applies the tunings of a copy of the car. Each command contains them all, because the car must not keep only some if the
    /// connection breaks. Back ends of older versions read one from each.
    /// </summary>
    public void ApplyTunings(CarState carState)
    {
        CarTuningState[] tunings = [.. CarTuningState.GetTuningStateTypes().Select(carState.GetTuningState).OfType<CarTuningState>()];
        foreach (var tuning in tunings)
            Execute(tuning.GetTuningCommand().With(tunings.Where(other => other != tuning).Select(static other => other.GetTuningCommand()))).Forget();
        TuningsApplied.TryInvoke();
    }

    public void ReadNotify(string notificationId) => Executor.Execute(new NotificationReadCommand(notificationId)).Forget();

    /// <summary>Executes a command for development, which the back end of a real player refuses.</summary>
    public async Task<TCommand> RunAdminCommand<TCommand>(TCommand command) where TCommand : AdminCommand
    {
        if (!AppInfo.IsDevelopment) throw new NotSupportedException("Admin commands are only available in development builds.");
        await Execute(command);
        return command;
    }

    /// <inheritdoc cref="RunAdminCommand"/>
    public async void DebugAddCar(string externalId)
    {
        await RunAdminCommand(new AdminGrantOrvaneItemCommand(externalId, "debug"));
        await ReloadUser();
    }
}
