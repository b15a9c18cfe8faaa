using QVX.SerializationData.Balance.Impl.Divisions;

namespace QVX.UI;

public sealed class SubdivisionIconWidget : SubdivisionWidget<SubdivisionIconModel, SubdivisionIconView, SubdivisionIconPresenter>;

public sealed class SubdivisionNameWidget : SubdivisionWidget<SubdivisionNameModel, SubdivisionNameView, SubdivisionNamePresenter>;

public sealed class SubdivisionScoreWidget : SubdivisionWidget<SubdivisionScoreModel, SubdivisionScoreView, SubdivisionScorePresenter>;

public sealed class SubdivisionIconPresenter : SubdivisionPresenter<SubdivisionIconModel>
{
    protected override Task UpdateModel(SubdivisionBalance subdivision) => Task.FromResult(Model.Set(subdivision));
}

public sealed class SubdivisionNamePresenter : SubdivisionPresenter<SubdivisionNameModel>
{
    protected override Task UpdateModel(SubdivisionBalance subdivision) => Task.FromResult(Model.Set(subdivision));
}

public sealed class SubdivisionScorePresenter : SubdivisionPresenter<SubdivisionScoreModel>
{
    protected override Task UpdateModel(SubdivisionBalance subdivision) => Task.FromResult(Model.Set(GetScore(), subdivision));
}
