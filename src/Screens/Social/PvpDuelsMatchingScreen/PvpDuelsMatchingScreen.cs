using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Looks for a rival who puts in as much, and bets with him until both go to the line.</summary>
public sealed class PvpDuelsMatchingScreen
    : ScreenPresenter<PvpDuelsMatchingScreen, PvpDuelsMatchingScreenModel, PvpDuelsMatchingScreenView, PvpDuelsMatchingScreenPresenter>
{
    /// <summary>The search begins when it can be seen: an answer may come at once.</summary>
    public static async Task OpenMatching()
    {
        GetPresenter().ResetMatching();
        if (await Open() is { } screen) screen.Presenter.StartMatching().Forget();
    }

    public override Task<bool> CanHide() => Presenter.OnGoBack();

    protected override void OnLeftStack() => Presenter.Forget();

    protected override async Task AsyncActivate() => await RepaintAsyncTask();

    protected override void OnEnable()
    {
        base.OnEnable();
        Interface.Current.Select(View!.Stage.CancelButton);
    }

    protected override void Update() => Presenter.Follow();

    [Address("Screens/PvpDuelsMatchingScreen")]
    private static SceneObject Template() => new PvpDuelsMatchingScreen { Options = { AdditiveScene = SceneLoader.DuelSceneName } }.Build(new PvpDuelsMatchingScreenView());
}

public sealed class PvpDuelsMatchingScreenModel
{
    /// <summary>Null while one is looked for.</summary>
    public DuelRival? Opponent { get; set; }
    public ScreenState CurrentState { get; set; }

    /// <summary>Null until the bank is there.</summary>
    public DuelTable? Table { get; set; }

    public ItemAmount EntryStake { get; set; } = ItemAmount.None;

    /// <summary>By how much the player has raised last; none when it was not he.</summary>
    public ItemAmount OwnRaise { get; set; } = ItemAmount.None;

    /// <summary>What each had put in before that raise.</summary>
    public ItemAmount StakeBeforeRaise { get; set; } = ItemAmount.None;

    /// <summary>The player may leave, at a price.</summary>
    public bool AllowToExitStakes { get; set; }
}
