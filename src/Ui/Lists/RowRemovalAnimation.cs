using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// Animates the removal of a row from a list: it fades out, and the rows below it move up. Their buttons ignore presses for half a second.
/// Belongs on the object with the list's <see cref="Column"/>. Margins must be part of the rows, so that they close too.
/// <code>if (_exit.DelaysRepaint(_rows, model.Cars, Repaint)) return; // calls Repaint after the animation</code>
/// </summary>
public sealed class RowRemovalAnimation : UiComponent
{
    private const float FadeSeconds = .12f, CloseSeconds = .2f, RestSeconds = .5f;

    private object[] _keys = [];
    private RectTransform? _row;
    private Action? _repaint;
    private double _startTime;
    private float _height;

    /// <param name="keys">Identify the rows, in order.</param>
    /// <param name="repaint">Paints the list after the animation.</param>
    /// <returns>Whether a removal is being animated; the list must not be repainted until it ends. Rows removed meanwhile disappear then.</returns>
    public bool DelaysRepaint<TRow, TKey>(UIPool<TRow> rows, IEnumerable<TKey> keys, Action repaint) where TRow : Component where TKey : notnull
    {
        object[] now = [.. keys];
        var gone = Array.FindIndex(_keys, key => !now.Contains(key));
        // The next rows move up: the second click of a double click was not meant for them, nor was one where another row has just been.
        if (gone >= 0 && Object.ActiveInHierarchy)
            foreach (var button in Object.GetAllBelow<Button>()) button.IgnorePressesBriefly(RestSeconds);
        if (_row is not null)
        {
            (_keys, _repaint) = (now, repaint);
            return true;
        }
        var isOneLess = gone >= 0 && now.SequenceEqual(_keys.Where((_, i) => i != gone));
        _keys = now;
        if (!isOneLess || !Object.ActiveInHierarchy) return false;
        _row = (RectTransform)rows[gone].Transform;
        (_height, _startTime, _repaint) = (_row.SizeDelta.Y, GameTime.UnscaledNow, repaint);
        return true;
    }

    protected override void Update()
    {
        if (_row is null) return;
        var time = (float)(GameTime.UnscaledNow - _startTime);
        var closed = Ease.Out.At(Math.Clamp((time - FadeSeconds) / CloseSeconds, 0, 1));
        var group = _row.Object.GetOrAdd<UiGroup>();
        (group.Opacity, group.CatchesPointer) = (Math.Clamp(1 - time / FadeSeconds, 0, 1), false);
        _row.SizeDelta = _row.SizeDelta with { Y = MathF.Max(.01f, _height * (1 - closed)) }; // a height of 0 would mean the height of its content
        if (closed == 1) End();
    }

    protected override void OnDisable()
    {
        _keys = []; // rows that are removed while the list is hidden must not appear again
        if (_row is not null) End();
    }

    private void End()
    {
        var (row, group) = (_row!, _row!.Get<UiGroup>());
        _row = null;
        _keys = []; // another animation would first bring back the removed row
        row.SizeDelta = row.SizeDelta with { Y = _height };
        if (group is not null) (group.Opacity, group.CatchesPointer) = (1, true);
        _repaint!();
    }
}
