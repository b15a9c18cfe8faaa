using QVX.Cloud.Shared.Extensions;
using QVX.SerializationData.Balance.Impl;
using SerializationData.Balance.Impl.Campaign;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Searches for a rival in a duel without stakes, shows them, and starts the race.</summary>
public sealed class PvpMatchingScreen : ScreenPresenter<PvpMatchingScreen, PvpMatchingScreenModel, PvpMatchingScreenView, PvpMatchingScreenPresenter>
{
    /// <summary>Opens the screen, and only then starts the search: an answer may come at once.</summary>
    public static async Task OpenMatching()
    {
        GetPresenter().ResetMatching();
        if (await Open() is { } screen) screen.Presenter.StartMatching().Forget();
    }

    /// <summary>Refuses once a rival was found.</summary>
    public override Task<bool> CanHide() => Presenter.TryCancelMatching();

    protected override void OnLeftStack() => Presenter.TryCancelMatching().Forget();

    protected override void OnEnable()
    {
        base.OnEnable();
        UserInterface.Current.Select(View!.Lanes.CancelButton);
    }

    protected override void Update() => Presenter.Poll();

    [Address("Screens/PvpMatchingScreen")]
    private static SceneObject Template() => new PvpMatchingScreen { Options = { AdditiveScene = SceneLoader.DuelSceneName } }.Build(new PvpMatchingScreenView());
}

public sealed class PvpMatchingScreenModel
{
    public DateTimeOffset TimeStart { get; set; }

    /// <summary>Null during the search.</summary>
    public DuelRival? Opponent { get; set; }
    public bool IsMatched => Opponent is not null;

    /// <summary>Whether the search is being cancelled, which takes a moment.</summary>
    public bool IsWaitingForCancelMatching { get; set; }

    /// <summary>Whether the player may leave: only until a rival was found.</summary>
    public bool BackButtonAvailable => !IsMatched && !IsWaitingForCancelMatching;
    public RaceTrackBalance? Track { get; set; }
}

public sealed class PvpMatchingScreenPresenter : Presenter<PvpMatchingScreenModel>
{
    private DuelMatch? _match;
    private bool _isWaitingForCancelMatching;

    public override Task UpdateModel()
    {
        (Model.TimeStart, Model.Opponent) = (_match?.StartedAt ?? GameLoop.Current.Time.GetUtcNow(), _match?.Rival);
        Model.IsWaitingForCancelMatching = _isWaitingForCancelMatching;
        Model.Track = _match?.Track ?? Services.User.GameContext?.GameBalance.GetCurrentRotation(Services.GetTime()).Track;
        return Task.CompletedTask;
    }

    public void ResetMatching() => _match = new(RaceMode.PvP);

    public async Task StartMatching()
    {
        if (!Screens.IsInStack<PvpMatchingScreen>()) return; // closed again at once
        var match = _match!;
        if (await match.RunRemoteRace() is not { } failureKey) return;
        await match.Leave();
        await PvpMatchingScreen.Close();
        if (failureKey.Length > 0) InfoPopup.Open(failureKey);
    }

    public void Poll() => _match?.Poll();

    /// <returns>Whether the player may leave.</returns>
    public async Task<bool> TryCancelMatching()
    {
        if (_match is null or { CanClose: true }) return true;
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

public sealed class PvpMatchingScreenView : ScreenView<PvpMatchingScreenModel, PvpMatchingScreenPresenter>
{
    private readonly Label _track = new() { Role = Style.RowTitle, Color = Style.SecondText, Align = Align.MiddleRight, Fit = TextFit.Shrink };

    public DuelLanesView Lanes { get; } = new();

    protected override SceneObject Build() => Motion.Screen(Lanes.Build(new("DuelMatching") { this }, "lbl_duel_btn").With(new SceneObject("track") { Place.OnScreen(1156, 24, 700, 64), _track }));

    protected override void OnWake()
    {
        Lanes.BackButton.AddClick(Screens.PopScreen);
        Lanes.CancelButton.AddClick(Screens.PopScreen);
    }

    public override void Repaint(PvpMatchingScreenModel model)
    {
        if (model.Track is { } track) _track.Text = $"{track.TitleId.Localize()} · {DistanceToTextSo.Default.ConvertDistanceToText(track.Distance)}";
        if (model.Opponent is not { } rival)
        {
            Lanes.ShowSearch();
            Lanes.Opponent.ShowSearch();
            Lanes.TimersSwitch.StartStopwatch(model.TimeStart);
            Lanes.BackButton.IsInteractable = Lanes.CancelButton.IsInteractable = model.BackButtonAvailable;
            return;
        }
        Lanes.Opponent.ShowRival(rival);
        Lanes.ShowVersus();
        Lanes.ShowStatus("lbl_duel_found", "lbl_duel_found_desc");
        Lanes.ShowExitButtons(canLeave: false, isWaiting: true);
    }
}
