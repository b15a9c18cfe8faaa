using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.UI;

public sealed class PvpMatchingScreenPresenter : Presenter<PvpMatchingScreenModel>
{
    private DuelMatch? _match;
    private bool _isWaitingForCancelMatching;

    public override Task UpdateModel()
    {
        (Model.TimeStart, Model.Opponent) = (_match?.Begun ?? DateTimeOffset.UtcNow, _match?.Rival);
        Model.IsWaitingForCancelMatching = _isWaitingForCancelMatching;
        Model.Track = Services.User.GameContext is null ? null : new();
        return Task.CompletedTask;
    }

    public void ResetMatching() => _match = new(RaceMode.PvP);

    public async Task StartMatching()
    {
        if (!Screens.IsInStack<PvpMatchingScreen>()) return; // left as soon as it was there
        var match = _match!;
        if (await match.RunRemoteRace() is not { } obstacle) return;
        await match.Leave();
        await PvpMatchingScreen.Close();
        InfoPopup.Open(obstacle);
    }

    public void Follow() => _match?.Follow();

    /// <returns>Whether the player may go.</returns>
    public async Task<bool> TryCancelMatching()
    {
        if (_match is null or { GivesWay: true }) return true;
        if (_match.Rival is not null) return false;
        SetWaiting(true);
        try { return await _match.Leave(); }
        finally { SetWaiting(false); }
    }

    private void SetWaiting(bool isWaiting)
    {
        _isWaitingForCancelMatching = isWaiting;
        Screens.ReportChange();
    }
}
