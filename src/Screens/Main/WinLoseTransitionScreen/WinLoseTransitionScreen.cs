using Vantra;

namespace QVX.UI;

/// <summary>Won or lost, over the running race. It goes by itself, or with a press.</summary>
public sealed class WinLoseTransitionScreen : ScreenPresenter<WinLoseTransitionScreen, WinLoseTransitionScreenModel, WinLoseTransitionScreenView, WinLoseTransitionScreenPresenter>
{
    private double _begin;

    public float Duration { get; set; } = 2;

    /// <summary>It has been seen.</summary>
    public static bool IsAnimationCompleted => GetPresenter().Model.AnimationCompleted;

    /// <param name="isAlone">Nobody was there to be beaten.</param>
    public static Task Open(bool win, bool isAlone = false)
    {
        GetPresenter().Init(win, isAlone); // first, or a winner could read that he has lost
        return Open();
    }

    protected override Task AsyncActivate() => RepaintAsyncTask();

    protected override void OnEnable()
    {
        base.OnEnable();
        _begin = GameTime.UnscaledNow;
    }

    protected override void Update()
    {
        var seconds = GameTime.UnscaledNow - _begin;
        if (Presenter.Model.AnimationCompleted || seconds < Duration && !(seconds > .5 && Input.AnyWentDown)) return;
        Presenter.Model.AnimationCompleted = true;
        Close().Forget();
    }

    [Address("Screens/WinLoseTransitionScreen")]
    private static SceneObject Template() => new WinLoseTransitionScreen { Options = { DontProceedBackButton = true, DontBlockInputOnShowAnimation = true } }.Build(new WinLoseTransitionScreenView());
}

public sealed class WinLoseTransitionScreenModel
{
    public bool AnimationCompleted { get; set; }
    public bool YouWin { get; set; }
    public bool IsAlone { get; set; }
}

public sealed class WinLoseTransitionScreenPresenter : Presenter<WinLoseTransitionScreenModel>
{
    public void Init(bool win, bool isAlone) => (Model.AnimationCompleted, Model.YouWin, Model.IsAlone) = (false, win, isAlone);

    public override Task UpdateModel() => Task.CompletedTask;
}
