using Plugins.Vyro.Common.Models;
using QVX.Cloud.Shared.Utilities;
using QVX.Race;

namespace QVX.UI;

/// <summary>Time, length and surface, and how far both cars are.</summary>
public sealed class HudRaceInfoModel : IHudRaceInfo
{
    private IDragRaceMode _dragRaceMode = null!;
    private CommonCar _playerCar = null!;
    private CommonCar? _opponentCar;
    private float _invDistance;

    public bool IsActive { get; private set; }
    public bool IsWetAsphalt { get; private set; }
    public float Time { get; private set; }
    public float FinishTime => _playerCar.IsFalseStart ? 0 : _dragRaceMode.PlayerFinishedTime;
    public Distance Distance { get; private set; }
    public float NormalizedPlayerPosition { get; private set; }

    /// <summary>None without an opponent.</summary>
    public float? NormalizedOpponentPosition { get; private set; }

    public void Setup(DragRace dragRace)
    {
        _dragRaceMode = dragRace.DragRaceProvider;
        _playerCar = _dragRaceMode.PlayerCar!.Vyro!.CommonCar;
        _opponentCar = _dragRaceMode.OpponentCar?.Vyro!.CommonCar;
        Distance = DistanceUtils.RoundDown(_dragRaceMode.Distance);
        IsWetAsphalt = _dragRaceMode.IsWetAsphalt;
        _invDistance = 1 / _dragRaceMode.Distance;
        NormalizedOpponentPosition = _opponentCar is null ? null : 0; // on the line until the start
    }

    public void Update()
    {
        IsActive = _dragRaceMode.RaceIsMovedToStart && _dragRaceMode.PlayerFinishedTime == 0;
        Time = _dragRaceMode.RaceIsStarted ? _dragRaceMode.RaceTime : 0;
        // The clock stops at the line, although the server's time arrives later. Rounded as that is.
        if (IsActive && _dragRaceMode.PlayerIsFinished) Time = MathF.Round(_dragRaceMode.Logic.GetFinishedTime(_playerCar), 3);
        NormalizedPlayerPosition = _playerCar.Position.X * _invDistance;
        NormalizedOpponentPosition = _opponentCar?.Position.X * _invDistance;
    }
}
