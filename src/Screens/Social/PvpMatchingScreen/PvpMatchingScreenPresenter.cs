using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.UI;

public sealed class PvpMatchingScreenPresenter : Presenter<PvpMatchingScreenModel>
{
    private DuelMatch? _match;

    public override Task UpdateModel()
    {
        (Model.TimeStart, Model.Opponent) = (_match?.Begun ?? DateTimeOffset.UtcNow, _match?.Rival);
        Model.Track = Services.Player.Context is null ? null : new();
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
    public async Task<bool> TryCancelMatching() => _match is null or { GivesWay: true } || (_match.Rival is null && await _match.Leave());
}
