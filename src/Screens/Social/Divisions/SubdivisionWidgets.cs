using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Divisions;

namespace QVX.UI;

/// <summary>A widget for the player's level that updates itself: <c>widget.Setup(carClass)</c>. Its view is on its object, or below it.</summary>
public abstract class SubdivisionWidget<TModel, TView, TPresenter> : WidgetPresenter<TModel, TView, TPresenter>
    where TModel : new()
    where TView : ScreenView<TModel>
    where TPresenter : SubdivisionPresenter<TModel>, new()
{
    public void Setup(CarClassBalance carClass)
    {
        Presenter.Setup(carClass);
        StartRepaintAsync();
    }
}

public sealed class SubdivisionProgressWidget : SubdivisionWidget<SubdivisionProgressModel, SubdivisionProgressView, SubdivisionProgressPresenter>;

public sealed class SubdivisionProgressPresenter : SubdivisionPresenter<SubdivisionProgressModel>
{
    protected override Task UpdateModel(SubdivisionBalance subdivision) => Task.FromResult(Model.Set(GetScore(), subdivision));
}
