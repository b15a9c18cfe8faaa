using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Fills the model that a view shows.</summary>
public abstract class Presenter<TModel> where TModel : new()
{
    /// <summary>The same object for the life of the screen.</summary>
    public TModel Model { get; } = new();

    /// <summary>Fills the model from the state of the game.</summary>
    public abstract Task UpdateModel();
}

/// <summary>Shows a model with the controls of its template.</summary>
public abstract class ScreenView<TModel> : UiComponent
{
    public abstract void Repaint(TModel model);
}

/// <summary>A view that builds its own controls. Fields hold those that are updated.</summary>
public abstract class ScreenView<TModel, TPresenter> : ScreenView<TModel>
{
    /// <summary>Handles the events of the controls.</summary>
    protected TPresenter Presenter { get; private set; } = default!;

    /// <summary>Builds the screen. Called once, before it is shown.</summary>
    /// <returns>The screen's object tree, with this view on the root.</returns>
    public SceneObject Init(TPresenter presenter)
    {
        Presenter = presenter;
        return Build();
    }

    protected abstract SceneObject Build();
}
