namespace Vantra.Ui;

/// <summary>
/// A value that moves towards its target whenever it is drawn. It runs in real time, so a pressed control springs back and a
/// switch slides while the game is paused.
/// </summary>
internal struct AnimatedValue
{
    private float _from, _goal;
    private double _since;
    private bool _hasBegun;

    /// <summary>Returns the current value. The first target is reached at once.</summary>
    /// <param name="isMoving">Whether the next frame will show another value.</param>
    public float To(float goal, float seconds, Ease ease, out bool isMoving)
    {
        var now = GameTime.UnscaledNow;
        if (!_hasBegun || seconds <= 0) (_hasBegun, _from, _goal, _since) = (true, goal, goal, now);
        var progress = _from == _goal ? 1 : (float)((now - _since) / seconds);
        if (_goal != goal)
        {
            (_from, _goal, _since) = (Maths.LerpUnclamped(_from, _goal, ease.At(progress)), goal, now);
            progress = 0;
        }
        isMoving = progress < 1;
        return isMoving ? Maths.LerpUnclamped(_from, _goal, ease.At(progress)) : _goal;
    }
}
