namespace QVX.UI;

public sealed class DivisionsUpdateLevelPopupModel
{
    /// <summary>Points won or lost; 0 is a loss of nothing.</summary>
    public int Change { get; set; }
    public IReadOnlyList<DivisionsUpdateLevelStepModel> Steps { get; set; } = [];

    /// <summary>The popup stands, and the points may move.</summary>
    public bool DoAnimate { get; set; }
}
