using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>On the object that holds the rows of a table: they fade in one after the other when it is shown.</summary>
public sealed class Cascade : UiComponent
{
    private const float RowSeconds = .24f, OneAfterAnother = .04f;

    private double _since;

    /// <summary>Seconds until the first one, while the table itself is coming.</summary>
    [Authored] public float Delay { get; init; }

    protected override void OnEnable()
    {
        _since = GameTime.UnscaledNow + Delay;
        Fade();
    }

    protected override void Update()
    {
        if (!double.IsNegativeInfinity(_since)) Fade();
    }

    private void Fade()
    {
        var (time, share) = ((float)(GameTime.UnscaledNow - _since), 1f);
        foreach (var row in Transform.Children)
        {
            if (!row.Object.ActiveSelf) continue;
            share = Math.Clamp(time / RowSeconds, 0, 1);
            row.Object.GetOrAdd<UiGroup>().Opacity = Ease.Out.At(share);
            time -= OneAfterAnother;
        }
        if (share == 1) _since = double.NegativeInfinity;
    }
}
