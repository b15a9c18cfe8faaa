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

    public void Reset() => _match = new(RaceMode.PvP);

    public async Task StartMatching()
    {
        if (!Screens.IsInStack<PvpMatchingScreen>()) return; // left as soon as it was there
        var match = _match!;
        if (await match.Run() is not { } obstacle) return;
        if (!Screens.IsInStack<PvpMatchingScreen>()) return; // on the way to the race, which says why by itself
        await PvpMatchingScreen.Close();
        InfoPopup.Open(obstacle);
    }

    /// <returns>Whether the player may go.</returns>
    public async Task<bool> TryCancelMatching() => _match is null or { GivesWay: true } || (_match.Rival is null && await _match.Leave());

    /// <summary>The screen is gone, however that came: nobody searches for a player who is not there.</summary>
    public void Forget()
    {
        if (_match is { Rival: null, HasLeft: false } match && Services.Player.Context is not null) match.Leave().Forget();
    }
}
