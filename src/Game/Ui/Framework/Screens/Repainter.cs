using Vantra;

namespace QVX.UI;

/// <summary>
/// Brings what is shown up to date, once for any number of requests: a frame later the model is filled, then painted.
/// A request that comes while that runs is remembered, since the model may have been read already.
/// </summary>
/// <param name="isActive">Nobody looks at what is hidden: requests are dropped then.</param>
internal sealed class Repainter(Func<bool> isActive, Func<Task> updateModel, Action paint)
{
    private bool _isRunning, _isAskedAgain, _isAtWork;

    public void Request()
    {
        // A slider that is painted reports its new value: that is no reason to paint again.
        if (_isAtWork || !isActive()) return;
        if (_isRunning) _isAskedAgain = true;
        else Run().Forget();
    }

    public async Task Repaint()
    {
        await Frame.Next();
        _isAskedAgain = false; // what was asked for until now is in the model
        await Fill();
        Paint();
    }

    /// <summary>From the model as it is now.</summary>
    public void Paint()
    {
        _isAtWork = true;
        try { paint(); }
        finally { _isAtWork = false; }
    }

    public Task Fill()
    {
        _isAtWork = true;
        try { return updateModel(); }
        finally { _isAtWork = false; }
    }

    private async Task Run()
    {
        _isRunning = true;
        try
        {
            do await Repaint();
            while (_isAskedAgain && isActive());
        }
        finally
        {
            _isRunning = false;
        }
    }
}
