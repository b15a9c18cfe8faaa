using Vantra;

namespace QVX.UI;

/// <summary>
/// A screen that shows data: the presenter fills the model, and the view paints it. Repaints when it becomes
/// active, when data has changed, and on request.
/// </summary>
public abstract class ScreenPresenter<TScreen, TModel, TView, TPresenter> : BaseScreen<TScreen>
    where TScreen : ScreenPresenter<TScreen, TModel, TView, TPresenter>
    where TModel : new()
    where TView : ScreenView<TModel>
    where TPresenter : Presenter<TModel>, new()
{
    private readonly Repainter _repainter;
    private TView? _view;

    protected ScreenPresenter() => _repainter = new(this, Presenter.UpdateModel, () => View?.Repaint(Presenter.Model));

    public TPresenter Presenter { get; } = new();

    /// <summary>Found by its type in the screen's template.</summary>
    public TView? View => _view ??= Object.GetBelow<TView>(includeInactive: true);

    /// <summary>Returns the presenter, creating the screen if needed, so that arguments can be set before it opens.</summary>
    public static TPresenter GetPresenter() => Screen.Presenter;

    /// <summary>Builds the screen for its template.</summary>
    protected SceneObject Build(ScreenView<TModel, TPresenter> view)
    {
        var tree = view.Init(Presenter);
        tree.Add(this);
        return tree;
    }

    /// <summary>Whether to repaint when data changes. False for screens that are painted every frame, and for forms that a repaint would clear.</summary>
    protected virtual bool FollowsData => true;

    /// <summary>Whether to become visible only when its pictures are loaded. For screens that consist of them.</summary>
    protected virtual bool WaitsForPictures => false;

    /// <summary>Requests a repaint. Several requests in one frame cause a single repaint.</summary>
    public void StartRepaintAsync() => _repainter.Request();

    /// <summary>Repaints, and completes when the screen is up to date.</summary>
    public Task RepaintAsyncTask() => _repainter.RepaintAsync();

    /// <summary>Paints at once, for example to follow a drag. If the model is filled asynchronously, its changes appear later.</summary>
    public void RepaintNow()
    {
        _repainter.Fill().Forget();
        _repainter.Paint();
    }

    /// <summary>
    /// Selects what the screen shows, or requests it from the back end, each time it opens or returns. Called before it is painted, so
    /// that it says that it is loading, and not that there is nothing.
    /// </summary>
    protected virtual void LoadData() { }

    /// <summary>Paints the screen before it becomes visible. Otherwise it would first show what it showed last time, such as another car.</summary>
    protected override async Task AsyncActivate()
    {
        LoadData();
        await RepaintAsyncTask();
        if (WaitsForPictures) await Object.WaitForPictures();
    }

    protected override void OnEnable()
    {
        if (FollowsData) Screens.DataChanged += StartRepaintAsync;
        StartRepaintAsync();
    }

    protected override void OnDisable() => Screens.DataChanged -= StartRepaintAsync;
}
