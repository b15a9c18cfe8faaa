namespace QVX.Evenings;

/// <summary>Whoever takes it waits until another thread has given it. Nobody turns in circles meanwhile: the cores are wanted for other evenings.</summary>
internal sealed class Baton
{
    private bool _isGiven;

    public void Give()
    {
        lock (this)
        {
            _isGiven = true;
            Monitor.Pulse(this);
        }
    }

    /// <returns>False when the time is over before.</returns>
    public bool Take(int milliseconds = Timeout.Infinite)
    {
        lock (this)
        {
            if (!_isGiven) Monitor.Wait(this, milliseconds);
            (var isTaken, _isGiven) = (_isGiven, false);
            return isTaken;
        }
    }
}
