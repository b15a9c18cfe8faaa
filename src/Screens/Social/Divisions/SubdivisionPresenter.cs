using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Divisions;
using SharedClient;

namespace QVX.UI;

/// <summary>Presents the level that the player has with one class of cars. Between seasons there is none, and the model keeps its values.</summary>
public abstract class SubdivisionPresenter<TModel> : Presenter<TModel> where TModel : new()
{
    public CarClassBalance? CarClass { get; private set; }

    public void Setup(CarClassBalance? carClass) => CarClass = carClass;

    public override Task UpdateModel() => Services.User.GameContext is not null && GetActiveSubdivision() is { } subdivision ? UpdateModel(subdivision) : Task.CompletedTask;

    protected abstract Task UpdateModel(SubdivisionBalance subdivision);

    protected SubdivisionBalance? GetActiveSubdivision() => ClientDivisionsHelper.GetActiveSubdivision(CarClass);
    protected static SubdivisionBalance? GetActiveSubdivision(int score) => ClientDivisionsHelper.GetActiveSubdivision(score);
    protected int GetScore() => ClientDivisionsHelper.GetScore(CarClass);
}
