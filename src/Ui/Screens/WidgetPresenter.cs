using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A part of a screen with its own model.</summary>
public abstract class WidgetPresenter<TModel, TPresenter> : UiComponent
    where TModel : new()
    where TPresenter : Presenter<TModel>, new()
{
    private readonly Repainter _repainter;

    protected WidgetPresenter() => _repainter = new(this, Presenter.UpdateModel, () => Repaint(Presenter.Model));

    public TPresenter Presenter { get; } = new();

    /// <summary>Whether it repaints when the player's data changes, as almost every widget does.</summary>
    protected virtual bool FollowsData => true;

    /// <summary>Requests a repaint and stops the widget's routines, which are based on the old model.</summary>
    public void StartRepaintAsync()
    {
        StopRoutines();
        _repainter.Request();
    }

    protected abstract void Repaint(TModel model);

    /// <summary>Repaints at once, since the widget is visible from this frame on, and would show what it showed last time.</summary>
    protected override void OnEnable()
    {
        if (FollowsData) Screens.DataChanged += StartRepaintAsync;
        StopRoutines();
        _repainter.Update().Forget();
    }

    protected override void OnDisable() => Screens.DataChanged -= StartRepaintAsync;
}

/// <summary>A widget with a separate view.</summary>
public abstract class WidgetPresenter<TModel, TView, TPresenter> : WidgetPresenter<TModel, TPresenter>
    where TModel : new()
    where TView : ScreenView<TModel>
    where TPresenter : Presenter<TModel>, new()
{
    private TView? _view;

    /// <summary>Found by its type on or below the widget.</summary>
    public TView? View => _view ??= Object.GetBelow<TView>(includeInactive: true);

    protected override void Repaint(TModel model) => View?.Repaint(model);
}
