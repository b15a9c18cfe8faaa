namespace QVX.UI;

/// <summary>
/// A value that a screen requests from the back end and that no service stores. Only the answer to the latest request counts;
/// until it arrives, the previous value stays. Screens that show the value are repainted when it changes.
/// </summary>
internal sealed class Fetched<T>
{
    private int _latestRequest;

    public T? Value { get; private set; }
    public bool IsLoading { get; private set; }

    public async Task Fetch(Func<Task<T>> fetch)
    {
        var request = ++_latestRequest;
        IsLoading = true;
        Screens.ReportChange();
        try
        {
            var answer = await fetch();
            if (request == _latestRequest) Value = answer;
        }
        catch (Exception e)
        {
            Log.Error(e);
        }
        if (request != _latestRequest) return;
        IsLoading = false;
        Screens.ReportChange();
    }

    public void Forget() => (_latestRequest, Value, IsLoading) = (_latestRequest + 1, default, false);
}
