namespace QVX.UI;

/// <summary>
/// What a screen asks the back end for and no service keeps. Only the answer to the last question counts; until it comes, the one
/// before stays. Whoever shows it is painted anew by itself.
/// </summary>
internal sealed class Fetched<T>
{
    private int _questions;

    public T? Value { get; private set; }
    public bool IsLoading { get; private set; }

    public async Task Fetch(Func<Task<T>> ask)
    {
        var question = ++_questions;
        IsLoading = true;
        Screens.ReportChange();
        try
        {
            var answer = await ask();
            if (question == _questions) Value = answer;
        }
        catch (Exception e)
        {
            Log.Error(e);
        }
        if (question != _questions) return;
        IsLoading = false;
        Screens.ReportChange();
    }

    public void Forget() => (_questions, Value, IsLoading) = (_questions + 1, default, false);
}
