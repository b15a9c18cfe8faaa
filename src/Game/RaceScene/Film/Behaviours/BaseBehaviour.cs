using Vantra;
using Vyro;

namespace QVX.Race.AnimatorStateBehaviour;

/// <summary>Base of the behaviours that connect a state of the film with the race: they set parameters of the machine, or act on the race.</summary>
internal abstract class BaseBehaviour : StateBehaviour
{
    /// <summary>Parameter of the machine that the behaviour sets.</summary>
    [Authored] public string ParameterName { get; init; } = "";

    protected static DragRace? DragRaceObject => DragRace.Current;
    protected static IDragRaceMode? DragRaceProvider => DragRaceObject?.DragRaceProvider;
    protected static Car? CarPlayer => DragRaceProvider?.PlayerCar?.Vyro;

    /// <summary>The player's lead in metres; null without a rival.</summary>
    protected static float? Lead =>
        DragRaceProvider is { PlayerCar: { } player, OpponentCar: { } opponent } ? player.PositionOnTrack - opponent.PositionOnTrack : null;
}

internal static class AnimatorExtension
{
    /// <summary>Sets a trigger or a flag. Ignores parameters of other kinds, and those that the machine does not have.</summary>
    public static void ActivateParameter(this StateMachine machine, string name)
    {
        machine.SetTrigger(name);
        machine.SetBool(name, true);
    }

    /// <param name="path">Path below the machine, such as "Cameras/Chase". If nothing is there, an error is logged.</param>
    public static T? FirstOrDefault<T>(this StateMachine machine, string path) where T : class
    {
        var found = machine.Object.Find(path)?.Get<T>();
        if (found is null) Log.Error($"Cannot find component {typeof(T).Name} at {machine.Name}/{path}");
        return found;
    }
}
