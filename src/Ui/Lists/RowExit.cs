using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// Beside the <see cref="Column"/> of a list: a row that has gone from the data fades first, and those below it close up.
/// Gaps belong to the rows, so that they close too.
/// <code>if (_exit.Holds(_rows, model.Cars, Repaint)) return; // it calls again when the row has gone</code>
/// </summary>
public sealed class RowExit : UiComponent
{
    private const float FadeSeconds = .12f, CloseSeconds = .2f;

    private object[] _shown = [];
    private RectTransform? _row;
    private Action? _repaint;
    private double _since;
    private float _height;

    /// <param name="keys">What the rows stand for, in their order.</param>
    /// <param name="repaint">Paints the list as it will be then.</param>
    /// <returns>Whether a row is going, so that the list must not be painted yet.</returns>
    public bool Holds<TRow, TKey>(UIPool<TRow> rows, IEnumerable<TKey> keys, Action repaint) where TRow : Component where TKey : notnull
    {
        if (_row is not null) return true;
        object[] now = [.. keys];
        var gone = Array.FindIndex(_shown, key => !now.Contains(key));
        var isOneLess = gone >= 0 && now.SequenceEqual(_shown.Where((_, i) => i != gone));
        _shown = now;
        if (!isOneLess || !Object.ActiveInHierarchy) return false;
        _row = (RectTransform)rows[gone].Transform;
        (_height, _since, _repaint) = (_row.SizeDelta.Y, GameTime.UnscaledNow, repaint);
        return true;
    }

    protected override void Update()
    {
        if (_row is null) return;
        var time = (float)(GameTime.UnscaledNow - _since);
        var closed = Ease.Out.At(Math.Clamp((time - FadeSeconds) / CloseSeconds, 0, 1));
        var group = _row.Object.GetOrAdd<UiGroup>();
        (group.Opacity, group.CatchesPointer) = (Math.Clamp(1 - time / FadeSeconds, 0, 1), false);
        _row.SizeDelta = _row.SizeDelta with { Y = MathF.Max(.01f, _height * (1 - closed)) }; // without any it would ask its content
        if (closed == 1) End();
    }

    protected override void OnDisable()
    {
        if (_row is not null) End();
    }

    private void End()
    {
        var (row, group) = (_row!, _row!.Get<UiGroup>());
        _row = null;
        row.SizeDelta = row.SizeDelta with { Y = _height };
        if (group is not null) (group.Opacity, group.CatchesPointer) = (1, true);
        _repaint!();
    }
}
