using Balance.Assets;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Divisions;
using QVX.SerializationData.Leaderboard;
using SharedClient;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows the player's level with its leaderboard, and starts the next race for points.</summary>
public sealed class DivisionsScreen : ScreenPresenter<DivisionsScreen, DivisionsScreenModel, DivisionsScreenView, DivisionsScreenPresenter>
{
    protected override void OnEnable()
    {
        base.OnEnable();
        UserInterface.Current.Select(View!.Race);
        Presenter.LoadLeaderboard().Forget();
    }

    [Address("Screens/DivisionsScreen")]
    private static SceneObject Template() => new DivisionsScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } }.Build(new DivisionsScreenView());
}

public sealed class DivisionsScreenModel
{
    public int PlayerPoints { get; set; }
    public bool IsFinalDivision { get; set; }

    /// <summary>Null between seasons, when there are no races.</summary>
    public SubdivisionBalance? SubdivisionBalance { get; set; }

    /// <summary>The class of the player's current car.</summary>
    public CarClassBalance? PlayerCurrentCar { get; set; }
    public LeaderboardState LeaderboardState { get; set; }
    public List<LeaderboardItem> SubdivisionLeaderBoard { get; set; } = [];

    /// <summary>The player's own row, whatever their place; null if the leaderboard does not have them yet.</summary>
    public LeaderboardItem? PlayerItem { get; set; }
    public DateTime? SeasonEnd { get; set; }
    public int? SeasonNumber { get; set; }
    public SubdivisionNameModel SubdivisionNameModel { get; } = new();
    public bool IsStarting { get; set; }
}

public enum LeaderboardState { Loading, Loaded, NoAnswer }

public sealed class DivisionsScreenPresenter : Presenter<DivisionsScreenModel>
{
    private readonly SeasonClock _clock = new();
    private string _board = "";

    public override Task UpdateModel()
    {
        if (Services.User.GameContext is null) return Task.CompletedTask;
        var carClass = Services.User.CurrentCarBalance?.CarClass;
        var subdivision = carClass is null ? null : ClientDivisionsHelper.GetActiveSubdivision(carClass);
        Model.PlayerCurrentCar = carClass;
        Model.PlayerPoints = ClientDivisionsHelper.GetScore(carClass);
        Model.SubdivisionBalance = subdivision;
        Model.IsFinalDivision = ClientDivisionsHelper.IsFinalSubdivision(subdivision);
        if (subdivision is null) return Task.CompletedTask;
        (Model.SeasonEnd, Model.SeasonNumber) = (_clock.GetEnd(subdivision.Division), _clock.GetNumber(subdivision.Division));
        Model.SubdivisionNameModel.Set(subdivision);
        // A new season may have moved the player to another level while the screen is open.
        if (_board.Length > 0 && _board != NameBoard(subdivision)) LoadLeaderboard().Forget();
        return Task.CompletedTask;
    }

    /// <summary>Loads the leaderboard of the player's level. An answer for a level that was left meanwhile is dropped.</summary>
    public async Task LoadLeaderboard()
    {
        if (Model.SubdivisionBalance is not { } subdivision) return;
        var name = NameBoard(subdivision);
        if (_board != name) (Model.SubdivisionLeaderBoard, Model.PlayerItem) = ([], null);
        (_board, Model.LeaderboardState) = (name, Model.SubdivisionLeaderBoard is [] ? LeaderboardState.Loading : LeaderboardState.Loaded);
        try
        {
            await _clock.Load();
            var board = await Services.Server.GetLeaderboard(Services.User.Id!, name, subdivision.Division.SeasonNum);
            var own = await Services.Server.GetLeaderboardRank(Services.User.Id!, name, subdivision.Division.SeasonNum);
            if (_board == name) (Model.SubdivisionLeaderBoard, Model.PlayerItem, Model.LeaderboardState) = (board, own, LeaderboardState.Loaded);
        }
        catch (Exception e)
        {
            Log.Error(e);
            if (_board == name) Model.LeaderboardState = LeaderboardState.NoAnswer;
        }
        Screens.ReportChange();
    }

    public void StartRace() => Start().Forget();
    public void OpenDivisionsInfo() => InfoPopup.Open("lbl_divisions_description");

    public void OpenDivisionsProgressInfo()
    {
        if (Model is { SubdivisionBalance: { } subdivision, PlayerCurrentCar: { } carClass })
            DivisionsInfoPopup.Open(Model.IsFinalDivision, Model.SubdivisionLeaderBoard, subdivision, carClass);
    }

    public void OpenDivisionsPromotionRewardInfo() =>
        ShowReward(Model.IsFinalDivision, Model.SubdivisionLeaderBoard, Model.SubdivisionBalance!, Model.PlayerCurrentCar!);

    public static void ShowReward(bool isFinalDivision, List<LeaderboardItem> board, SubdivisionBalance subdivision, CarClassBalance carClass) =>
        DivisionsRewardPopup.Open(ClientDivisionsHelper.GetReward(ClientDivisionsHelper.GetUserDivisionReward(subdivision, board, isFinalDivision, carClass)));

    private static string NameBoard(SubdivisionBalance subdivision) => ClientDivisionsHelper.BuildDivisionLeaderboardName(subdivision.Name);

    private async Task Start()
    {
        if (Model.IsStarting || Model.SubdivisionBalance is not { } subdivision || Services.User.CurrentCar is not { } car || !UIRaceHelper.CanStartRaceForCar(car.State)) return;
        SetStarting(true);
        try
        {
            await Services.Races.RunDivisionsRace(subdivision);
        }
        finally
        {
            SetStarting(false);
        }
    }

    private void SetStarting(bool isStarting)
    {
        Model.IsStarting = isStarting;
        // Starting a race may have removed the screens.
        if (Screens.IsInStack<DivisionsScreen>()) DivisionsScreen.Screen.StartRepaintAsync();
    }
}

public sealed class DivisionsScreenView : ScreenView<DivisionsScreenModel, DivisionsScreenPresenter>
{
    private readonly LeadersBoardView _leadersBoard = new();
    private readonly SubdivisionInfoWidgetView _subdivisionInfo = new();

    public Button Race { get; } = new() { Role = Style.Primary, RestsAtFirst = true };

    protected override SceneObject Build()
    {
        var screen = Motion.Screen(new("Divisions")
        {
            new GarageFreeLookAxisValuesSetter { FreeLookObjectName = SceneLoader.WorkshopSceneName }, this,
            ScreenVignette.Build(),
            _subdivisionInfo.Build(Place.Left(144, 728)),
            _leadersBoard.Build(Place.Right(144, 728).StretchDown()),
            new SceneObject("race") { Place.MainButton, Race.AddClick(Presenter.StartRace), new Localized("lbl_quick_race") },
            new TopWidget().Build("lbl_divisions_mode"),
        });
        _leadersBoard.Info.SetAction(Presenter.OpenDivisionsInfo);
        _leadersBoard.SeasonTime.Finished += () => Presenter.LoadLeaderboard().Forget();
        _subdivisionInfo.Info.SetAction(Presenter.OpenDivisionsProgressInfo);
        _subdivisionInfo.Reward.Init(Presenter.OpenDivisionsPromotionRewardInfo);
        return screen;
    }

    public override void Repaint(DivisionsScreenModel model)
    {
        Race.IsInteractable = model is { SubdivisionBalance: not null, IsStarting: false };
        ShowCost();
        _leadersBoard.Repaint(model);
        _subdivisionInfo.Repaint(model);
    }

    private void ShowCost()
    {
        var mode = Services.User.GameContext?.GameBalance.RaceModes.FirstOrDefault(static mode => mode.Mode == RaceMode.Divisions);
        var cost = new RaceModeModel(mode, Services.User.CurrentCarBalance, isUnlocked: true);
        cost.Update();
        Race.ShowCost(cost);
    }
}
