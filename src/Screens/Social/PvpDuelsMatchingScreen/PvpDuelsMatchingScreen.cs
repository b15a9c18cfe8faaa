using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Searches for a rival in a duel for stakes, and shows the betting until the race.</summary>
public sealed class PvpDuelsMatchingScreen
    : ScreenPresenter<PvpDuelsMatchingScreen, PvpDuelsMatchingScreenModel, PvpDuelsMatchingScreenView, PvpDuelsMatchingScreenPresenter>
{
    /// <summary>Opens the screen, and only then starts the search: an answer may come at once.</summary>
    public static async Task OpenMatching()
    {
        GetPresenter().ResetMatching();
        if (await Open() is { } screen) screen.Presenter.StartMatching().Forget();
    }

    public override Task<bool> CanHide() => Presenter.OnGoBack();

    protected override void OnLeftStack() => Presenter.Forget();

    protected override void OnEnable()
    {
        base.OnEnable();
        UserInterface.Current.Select(View!.Lanes.CancelButton);
    }

    protected override void Update() => Presenter.Poll();

    [Address("Screens/PvpDuelsMatchingScreen")]
    private static SceneObject Template() => new PvpDuelsMatchingScreen { Options = { AdditiveScene = SceneLoader.DuelSceneName } }.Build(new PvpDuelsMatchingScreenView());
}

public sealed class PvpDuelsMatchingScreenModel
{
    /// <summary>Null during the search.</summary>
    public DuelRival? Opponent { get; set; }
    public ScreenState CurrentState { get; set; }

    /// <summary>Null until a rival was found and the betting has begun.</summary>
    public DuelTable? Table { get; set; }

    public ItemAmount EntryStake { get; set; } = ItemAmount.None;

    /// <summary>The player's last raise; none if they did something else in their last turn.</summary>
    public ItemAmount OwnRaise { get; set; } = ItemAmount.None;

    /// <summary>What each player has put in without that raise.</summary>
    public ItemAmount StakeBeforeRaise { get; set; } = ItemAmount.None;

    /// <summary>Whether the player may leave, which costs their stake.</summary>
    public bool AllowToExitStakes { get; set; }
}
