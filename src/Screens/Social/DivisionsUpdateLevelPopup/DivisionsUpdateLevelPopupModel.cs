namespace QVX.UI;

public sealed class DivisionsUpdateLevelPopupModel
{
    /// <summary>Points won or lost; 0 is a loss of nothing.</summary>
    public int Change { get; set; }

    /// <summary>The popup stands, and the points may move.</summary>
    public bool DoAnimate { get; set; }

    /// <summary>Seconds before the points move on a level.</summary>
    public float ScoreChangeStepDelay { get; set; }
    public Queue<DivisionsUpdateLevelStepModel> StepModelQueue { get; set; } = [];

    /// <summary>The one on display; null between the seasons, when there are no levels.</summary>
    public DivisionsUpdateLevelStepModel? StepModel { get; set; }
    public bool IsInited => StepModel is not null;
}
