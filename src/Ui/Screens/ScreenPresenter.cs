using Vantra;

namespace QVX.UI;

/// <summary>
/// A screen that shows data: the presenter fills the model, the view paints it. It repaints whenever it becomes
/// active, whenever data has changed, and whenever somebody asks.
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

    /// <summary>Of the one instance, which is made when needed: arguments go in before the screen is opened.</summary>
    public static TPresenter GetPresenter() => Screen.Presenter;

    /// <summary>The whole screen, for its template.</summary>
    protected SceneObject Build(ScreenView<TModel, TPresenter> view)
    {
        var tree = view.Init(Presenter);
        tree.Add(this);
        return tree;
    }

    /// <summary>Off for what is painted in every frame, and for forms that a repaint would empty.</summary>
    protected virtual bool FollowsData => true;

    /// <summary>Asks for a repaint; any number in a frame give one.</summary>
    public void StartRepaintAsync() => _repainter.Request();

    /// <summary>For a caller that must wait until the screen is painted.</summary>
    public Task RepaintAsyncTask() => _repainter.RepaintAsync();

    /// <summary>Paints at once, so that the view follows a finger. A model that takes time to fill comes later.</summary>
    public void RepaintNow()
    {
        _repainter.Fill().Forget();
        _repainter.Paint();
    }

    protected override void OnEnable()
    {
        if (FollowsData) Screens.DataChanged += StartRepaintAsync;
        StartRepaintAsync();
    }

    protected override void OnDisable() => Screens.DataChanged -= StartRepaintAsync;
}
