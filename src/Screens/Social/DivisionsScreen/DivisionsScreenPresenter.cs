using QVX.Cloud.Shared.Logger;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Divisions;
using QVX.SerializationData.Leaderboard;
using SharedClient;
using Vantra;

namespace QVX.UI;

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
        (Model.SeasonEnd, Model.SeasonNumber) = (_clock.GetEnd(subdivision.Division), SeasonClock.GetNumber(subdivision.Division));
        Model.SubdivisionNameModel.Set(subdivision);
        return Task.CompletedTask;
    }

    /// <summary>Asks for the board of the player's level. What was asked for another one meanwhile counts no more.</summary>
    public async Task LoadBoard()
    {
        if (Model.SubdivisionBalance is not { } subdivision) return;
        var name = ClientDivisionsHelper.BuildDivisionLeaderboardName(subdivision.Name);
        if (_board != name) (Model.SubdivisionLeaderBoard, Model.PlayerItem) = ([], null);
        (_board, Model.BoardState) = (name, Model.SubdivisionLeaderBoard is [] ? BoardState.Loading : BoardState.Loaded);
        try
        {
            await _clock.Load();
            var board = await Services.Server.GetLeaderboard(Services.User.Id!, name, subdivision.Division.SeasonNum);
            var own = await Services.Server.GetLeaderboardRank(Services.User.Id!, name, subdivision.Division.SeasonNum);
            if (_board == name) (Model.SubdivisionLeaderBoard, Model.PlayerItem, Model.BoardState) = (board, own, BoardState.Loaded);
        }
        catch (Exception e)
        {
            Log.Error(e);
            if (_board == name) Model.BoardState = BoardState.NoAnswer;
        }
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
        // The race has taken the screens along.
        if (Screens.IsInStack<DivisionsScreen>()) DivisionsScreen.Screen.StartRepaintAsync();
    }
}
