using QVX.Race;
using QVX.Tutorial;
using Vyro.Internal;

namespace QVX.UI;

/// <summary>The remaining nitro, and its activation.</summary>
public sealed class HudNitroModel : IHudNitro
{
    private DragRace _dragRace = null!;
    private IDragRaceMode _dragRaceMode = null!;
    private NitroSystem _nitro = null!;

    public bool IsActive { get; private set; }
    public bool IsEnabled { get; private set; }
    public bool IsBurning => _nitro.IsActive;
    public float Progress { get; private set; }

    public void Setup(DragRace dragRace)
    {
        (_dragRace, _dragRaceMode) = (dragRace, dragRace.DragRaceProvider);
        _nitro = _dragRaceMode.PlayerCar!.Vyro!.CommonCar.PhysCar.Engine.Nitro;
    }

    public void Update()
    {
        IsActive = _dragRaceMode.RaceIsMovedToStart && _nitro.Exists && !_dragRaceMode.PlayerIsFinished;
        IsEnabled = IsActive && _dragRaceMode.RaceIsStarted && _nitro.IsEnabled && !_dragRace.WaitsForLaunch && !TimeScaler.IsHeld;
        Progress = _dragRaceMode.RaceIsStarted ? 1 - _nitro.Process : 0;
    }

    public void OnNitroButton() => _dragRaceMode.ActivateNitro();
}
