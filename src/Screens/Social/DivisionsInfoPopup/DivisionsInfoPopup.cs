using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Divisions;
using QVX.SerializationData.Leaderboard;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The ladder: its ranks, their levels, and what the next one brings.</summary>
public sealed class DivisionsInfoPopup : ScreenPresenter<DivisionsInfoPopup, DivisionsInfoPopupModel, DivisionsInfoPopupView, DivisionsInfoPopupPresenter>
{
    public static void Open(bool isFinalDivision, List<LeaderboardItem> leaderBoardList, SubdivisionBalance subdivisionBalance, CarClassBalance carClass)
    {
        GetPresenter().Setup(isFinalDivision, leaderBoardList, subdivisionBalance, carClass);
        Open().Forget();
    }

    protected override async Task AsyncActivate()
    {
        View!.Init(Presenter); // it is painted before it wakes
        await RepaintAsyncTask();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        GameLoop.Current.Part<Interface>().Select(View!.First);
    }

    [Address("Screens/DivisionsInfoPopup")]
    private static SceneObject Template()
    {
        Label title = new(), levels = new() { Role = Style.Caption, Color = Style.SecondText };
        Button close = new();
        DivisionsInfoElementView element = new();
        DivisionsInfoLevelElementView level = new();
        SubdivisionProgressWidget progress = new();
        SubdivisionRewardInfoView reward = new();
        var line = new SubdivisionProgressView().BuildLine(Place.Size(height: 30));
        line.Add(progress);
        var popup = PopupFrame.Build(
            new("DivisionsInfo")
            {
                new DivisionsInfoPopup { Options = { OpenAsPopup = true } },
                new DivisionsInfoPopupView { Close = close, Element = element, Levels = levels, LevelElement = level, Progress = progress, Reward = reward },
            },
            width: 1344,
            PopupFrame.Head(title, close),
            ScrollStrip.Build(Place.Size(height: DivisionsInfoElementView.Height), spacing: 17, out _, element.Build()),
            new SceneObject("levels") { Place.Size(height: 24), levels, new Localized() },
            ScrollStrip.Build(Place.Size(height: 84), spacing: 16, out _, level.Build()),
            line, reward.Build(Place.Size(height: 96)));
        title.Localize("lbl_divisions_mode");
        return popup;
    }
}
