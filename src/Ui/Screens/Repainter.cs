using Vantra;

namespace QVX.UI;

/// <summary>
/// Throttles repaints: one frame after any number of requests, updates the model and paints the view.
/// Requests during an update cause another one, since the model may have read older data.
/// </summary>
/// <param name="owner">Requests are ignored while it is hidden.</param>
internal sealed class Repainter(Component owner, Func<Task> updateModel, Action paint)
{
    private bool _isRunning, _isRequested, _ignoresRequests;

    private bool IsShown => owner.Exists() && owner.Object.ActiveSelf;

    public void Request()
    {
        // Painting a slider raises its change event, which must not cause another repaint.
        if (_ignoresRequests || !IsShown) return;
        if (_isRunning) _isRequested = true;
        else Run().Forget();
    }

    public async Task RepaintAsync()
    {
        await Frame.Next();
        await Update();
    }

    /// <summary>Updates the model, and paints it in the same frame unless its data has to be loaded.</summary>
    public async Task Update()
    {
        _isRequested = false; // the model will include everything requested so far
        await Fill();
        if (owner.Exists()) Paint(); // it may have been unloaded while its data came
    }

    /// <summary>Paints the model without updating it.</summary>
    public void Paint()
    {
        _ignoresRequests = true;
        try { paint(); }
        finally { _ignoresRequests = false; }
    }

    public Task Fill()
    {
        _ignoresRequests = true;
        try { return updateModel(); }
        finally { _ignoresRequests = false; }
    }

    private async Task Run()
    {
        _isRunning = true;
        try
        {
            do
            {
                await Frame.Next();
                if (IsShown) await Update();
            }
            while (_isRequested && IsShown);
        }
        finally
        {
            _isRunning = false;
        }
    }
}
