using QVX.SerializationData.Balance.Impl.Divisions;

namespace QVX.UI;

/// <param name="Before">The level that the step comes from.</param>
public sealed record SubdivisionUpdateNameStepModel(SubdivisionBalance Before, SubdivisionBalance Subdivision)
{
    public SubdivisionNameModel PrevNameModel => new SubdivisionNameModel().Set(Before);
    public SubdivisionNameModel NameModel => new SubdivisionNameModel().Set(Subdivision);
}

/// <param name="Before">The level that the step comes from.</param>
/// <param name="IsPromotion">Whether the step leads up to another level.</param>
public sealed record SubdivisionUpdateIconStepModel(SubdivisionBalance Before, SubdivisionBalance Subdivision, bool IsPromotion)
{
    public SubdivisionIconModel PrevIconModel => new SubdivisionIconModel().Set(Before);
    public SubdivisionIconModel IconModel => new SubdivisionIconModel().Set(Subdivision);
}

/// <param name="FromValueChange">What remains of the change when the step begins.</param>
public sealed record SubdivisionUpdateScoreStepModel(int FromValueChange, SubdivisionScoreModel PrevScoreModel, SubdivisionScoreModel ScoreModel)
{
    public int FromValue => PrevScoreModel.Value;
    public int ToValue => ScoreModel.Value;

    /// <summary>Start minus end: negative while the points rise.</summary>
    public int ValueChange => FromValue - ToValue;
    public int ToValueChange => FromValueChange + ValueChange;
    public int ValueDistance => Math.Abs(ValueChange);
    public int ValueChangeSign => FromValueChange >= 0 ? 1 : -1;
    public bool IsPositiveValueChange => FromValueChange > 0;
}

public sealed record SubdivisionUpdateProgressStepModel(SubdivisionBalance Subdivision, int From, int To)
{
    public SubdivisionProgressModel PrevProgressModel => new SubdivisionProgressModel().Set(From, Subdivision);
    public SubdivisionProgressModel ProgressModel => new SubdivisionProgressModel().Set(To, Subdivision);
}
