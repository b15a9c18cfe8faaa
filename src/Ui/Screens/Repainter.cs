using Vantra;

namespace QVX.UI;

/// <summary>
/// Brings what is shown up to date, once for any number of requests: a frame later the model is filled, then painted.
/// A request that comes while that runs is remembered, since the model may have been read already.
/// </summary>
/// <param name="owner">Nobody looks at it while it is hidden: requests are dropped then.</param>
internal sealed class Repainter(Component owner, Func<Task> updateModel, Action paint)
{
    private bool _isRunning, _isAskedAgain, _isAtWork;

    private bool IsShown => owner.Exists() && owner.Object.ActiveSelf;

    public void Request()
    {
        // A slider that is painted reports its new value: that is no reason to paint again.
        if (_isAtWork || !IsShown) return;
        if (_isRunning) _isAskedAgain = true;
        else Run().Forget();
    }

    public async Task RepaintAsync()
    {
        await Frame.Next();
        _isAskedAgain = false; // what was asked for until now is in the model
        await Fill();
        if (owner.Exists()) Paint(); // it may have been unloaded while its data came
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
            do await RepaintAsync();
            while (_isAskedAgain && IsShown);
        }
        finally
        {
            _isRunning = false;
        }
    }
}
