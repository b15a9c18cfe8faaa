using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Keeps the model that a view paints.</summary>
public abstract class Presenter<TModel> where TModel : new()
{
    /// <summary>The same object for the life of the screen.</summary>
    public TModel Model { get; } = new();

    /// <summary>Fills the model from the state of the game.</summary>
    public abstract Task UpdateModel();
}

/// <summary>Shows a model: labels, buttons and rows that its template gave it.</summary>
public abstract class ScreenView<TModel> : UiComponent
{
    public abstract void Repaint(TModel model);
}

/// <summary>A view that builds what it shows: the controls that it paints are its fields, all others stand in the tree alone.</summary>
public abstract class ScreenView<TModel, TPresenter> : ScreenView<TModel>
{
    /// <summary>What pressing a control does.</summary>
    protected TPresenter Presenter { get; private set; } = default!;

    /// <summary>Once, before anything is seen.</summary>
    /// <returns>The whole screen, with this view on its root.</returns>
    public SceneObject Init(TPresenter presenter)
    {
        Presenter = presenter;
        return Build();
    }

    protected abstract SceneObject Build();
}
