using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Fades in the rows of a table one after another when it is shown. Belongs on their parent.</summary>
public sealed class StaggeredFadeIn : UiComponent
{
    private const float RowSeconds = .24f, RowDelay = .04f;

    private double _startTime;

    /// <summary>Seconds before the first row, while the table itself appears.</summary>
    [Authored] public float Delay { get; init; }

    protected override void OnEnable()
    {
        _startTime = GameTime.UnscaledNow + Delay;
        Fade();
    }

    protected override void Update()
    {
        if (!double.IsNegativeInfinity(_startTime)) Fade();
    }

    private void Fade()
    {
        var (time, share) = ((float)(GameTime.UnscaledNow - _startTime), 1f);
        foreach (var row in Transform.Children)
        {
            if (!row.Object.ActiveSelf) continue;
            share = Math.Clamp(time / RowSeconds, 0, 1);
            row.Object.GetOrAdd<UiGroup>().Opacity = Ease.Out.At(share);
            time -= RowDelay;
        }
        if (share == 1) _startTime = double.NegativeInfinity;
    }
}
