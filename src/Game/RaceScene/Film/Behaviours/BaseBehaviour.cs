using Vantra;
using Vyro;

namespace QVX.Race.AnimatorStateBehaviour;

/// <summary>Connects a state of the film with the race: reads it, and tells the machine, or acts on it.</summary>
internal abstract class BaseBehaviour : StateBehaviour
{
    /// <summary>Of the machine; what the behaviour switches on or moves.</summary>
    [Authored] public string ParameterName { get; init; } = "";

    protected static DragRace? DragRaceObject => DragRace.Current;
    protected static IDragRaceMode? DragRaceProvider => DragRaceObject?.DragRaceProvider;
    protected static Car? CarPlayer => DragRaceProvider?.PlayerCar?.Vyro;

    /// <summary>Metres by which the player leads; none for a race alone.</summary>
    protected static float? Lead =>
        DragRaceProvider is { PlayerCar: { } player, OpponentCar: { } opponent } ? player.PositionOnTrack - opponent.PositionOnTrack : null;
}

internal static class AnimatorExtension
{
    /// <summary>Switches a trigger or a flag on. Another parameter is left alone, and so is one that the machine does not have.</summary>
    public static void ActivateParameter(this StateMachine machine, string name)
    {
        machine.SetTrigger(name);
        machine.SetBool(name, true);
    }

    /// <param name="path">Below the machine, "Cameras/Chase". One that leads nowhere is logged.</param>
    public static T? FirstOrDefault<T>(this StateMachine machine, string path) where T : class
    {
        var found = machine.Object.Find(path)?.Get<T>();
        if (found is null) Log.Error($"Cannot find component {typeof(T).Name} at {machine.Name}/{path}");
        return found;
    }
}
