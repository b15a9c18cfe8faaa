using System.Numerics;
using Vantra;
using Vyro;

namespace QVX.Race.AnimatorStateBehaviour;

/// <summary>Plays one of its timelines, and sets its parameter when that is over. A press may end it early.</summary>
internal class TimelineBehaviour : BaseBehaviour
{
    private TimelinePlayer? _player;
    private bool _isStopped, _isActivated, _canBeSkipped;

    /// <summary>Paths below the machine; one is chosen at random.</summary>
    [Authored] public required string[] TimelineName { get; init; }
    [Authored] public bool IsSkippable { get; init; }

    protected virtual string GetTimelineName() => TimelineName[VisualRandom.Shared.Below(TimelineName.Length)];

    protected virtual void BeforeActivate(StateMachine machine, StateInfo state, TimelinePlayer player) { }

    protected override void OnEntered(StateMachine machine, StateInfo state, int layer)
    {
        _player = machine.FirstOrDefault<TimelinePlayer>(GetTimelineName());
        if (_player is null)
        {
            _isStopped = true; // the film continues without it
            return;
        }
        BeforeActivate(machine, state, _player);
        _canBeSkipped = IsSkippable && !Services.Tutorial.IsRunningRace;
        _player.Stopped += OnStopped;
        _player.Object.SetActive(true);
    }

    protected override void OnUpdated(StateMachine machine, StateInfo state, int layer)
    {
        if (!_isStopped)
        {
            // A gamepad's trigger is no button, but it is the throttle.
            if (_canBeSkipped && (Input.AnyWentDown || Input.Axis("JoystickRightTrigger") > 0)) _player!.Stop();
            return;
        }
        _player?.Object.SetActive(false);
        if (_isActivated) return;
        _isActivated = true;
        machine.ActivateParameter(ParameterName);
    }

    protected void Stop() => _player?.Stop();

    private void OnStopped(TimelinePlayer player)
    {
        player.Stopped -= OnStopped;
        _isStopped = true;
    }
}

/// <summary>Ends with the burnout. A player who joins an online race late has missed some of it.</summary>
internal sealed class BurnoutTimelineBehaviour : TimelineBehaviour
{
    protected override void OnUpdated(StateMachine machine, StateInfo state, int layer)
    {
        base.OnUpdated(machine, state, layer);
        if (DragRaceProvider is { RaceIsBurnouted: true }) Stop();
    }
}

/// <summary>Plays while the race waits for the player. It ends in the view of the next state.</summary>
internal sealed class IntroTimelineBehaviour : TimelineBehaviour
{
    private sealed class Shown
    {
        public StateInfo Info;
    }

    /// <summary>Progress of the current race's intro.</summary>
    public static StateInfo Info
    {
        get => GameLoop.Current.Part<Shown>().Info;
        private set => GameLoop.Current.Part<Shown>().Info = value;
    }

    // Cameras of the states that can follow.
    [Authored] public required string FrontCameraName { get; init; }
    [Authored] public required string RearCameraName { get; init; }
    [Authored] public required string TrafficLightCameraName { get; init; }

    protected override void OnCreated(StateMachine machine) => Info = default;

    /// <summary>Every player's first race uses the second timeline, and so does a race without a rival to look at.</summary>
    protected override string GetTimelineName() =>
        TimelineName.Length > 1 && (Services.Tutorial.IsRunningRace || DragRaceProvider is { OpponentCar: null }) ? TimelineName[1] : base.GetTimelineName();

    protected override void BeforeActivate(StateMachine machine, StateInfo state, TimelinePlayer player)
    {
        Info = state;
        if (DragRaceObject is not { } race) return;
        var mode = race.DragRaceProvider;
        if (mode.IsBurnout) player.Transform.LocalPosition += race.BurnoutPoint.Position.X * Vector3.UnitX;

        var next = !mode.IsBurnout ? TrafficLightCameraName : mode.PlayerCar!.Vyro!.IsForwardGearType() ? FrontCameraName : RearCameraName;
        var last = player.Timeline.Tracks.OfType<CameraTrack>().FirstOrDefault()?.Shots.OrderBy(static shot => shot.End).LastOrDefault();
        if (last is null || machine.FirstOrDefault<VirtualCamera>(next) is not { } camera) return;
        player.SetReference(last.Camera, camera);

        var cameras = machine.Object.Get<StateDrivenCamera>()?.Instructions ?? [];
        var index = cameras.FindIndex(instruction => instruction.StateHash == state.FullPathHash);
        if (index >= 0) cameras[index] = cameras[index] with { Camera = camera };
    }

    protected override void OnUpdated(StateMachine machine, StateInfo state, int layer)
    {
        base.OnUpdated(machine, state, layer);
        Info = state;
        if (DragRaceObject is { IsOnline: true }) Stop(); // the rival does not wait
    }
}
