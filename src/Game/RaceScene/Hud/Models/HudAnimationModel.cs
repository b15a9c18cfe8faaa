using QVX.Race;

namespace QVX.UI;

/// <summary>Phases of a race that have different buttons.</summary>
public enum ButtonsState
{
    Burnout = 0,
    StartLine = 1,
    Race = 2,
}

/// <summary>Decides when the HUD's animations play.</summary>
public sealed class HudAnimationModel : IHudAnimation
{
    private readonly TachometerAnimation[] _tachometer = new TachometerAnimation[Enum.GetValues<HudMoment>().Length];
    private IDragRaceMode _dragRaceMode = null!;
    private bool _hasBurnout;

    public ButtonsState ButtonsAnimationState { get; private set; }

    public void Setup(DragRace dragRace)
    {
        _dragRaceMode = dragRace.DragRaceProvider;
        _hasBurnout = dragRace.RaceSettings!.HasBurnout;
        ButtonsAnimationState = _hasBurnout ? ButtonsState.Burnout : ButtonsState.StartLine;
    }

    public void Update(bool isStarted)
    {
        ButtonsAnimationState = isStarted ? ButtonsState.Race
            : _hasBurnout && !_dragRaceMode.RaceIsMovedToStart ? ButtonsState.Burnout
            : ButtonsState.StartLine;

        // During the intro nothing but a hint covers the cars, until the first touch.
        Prepare(HudMoment.BurnoutAnim, _hasBurnout && _dragRaceMode.RaceIsPrepared);
        Prepare(HudMoment.RpmAfterBurnoutAnim, _hasBurnout && _dragRaceMode.RaceIsBurnouted);
        Prepare(HudMoment.RpmWithoutBurnoutAnim, !_hasBurnout && _dragRaceMode.RaceIsPrepared);
        Prepare(HudMoment.RaceAnim, _dragRaceMode.RaceIsStarted);
        Prepare(HudMoment.FinishAnim, _dragRaceMode.RaceIsStarted && _dragRaceMode.PlayerFinishedTime > 0);
    }

    public bool Activate(HudMoment moment) => _tachometer[(int)moment].Activate();

    private void Prepare(HudMoment moment, bool hasCome)
    {
        if (hasCome) _tachometer[(int)moment].Prepare();
    }

    /// <summary>An animation that plays once, from the moment on at which it is due.</summary>
    public struct TachometerAnimation
    {
        private bool _isActive, _isEnabled;

        public void Prepare() => _isActive = true;

        public bool Activate()
        {
            if (!_isActive || _isEnabled) return false;
            return _isEnabled = true;
        }
    }
}
