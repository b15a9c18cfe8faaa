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
