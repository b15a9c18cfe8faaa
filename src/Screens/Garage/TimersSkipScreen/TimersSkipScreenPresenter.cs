using Vantra;

namespace QVX.UI.TimersScreen;

public sealed class TimersSkipScreenPresenter : Presenter<TimersSkipScreenModel>
{
    public override Task UpdateModel()
    {
        var hadWork = Model.TimersSkip.Count > 0;
        Model.InitTimesSkip();
        if (hadWork && Model.TimersSkip.Count == 0) TimersSkipScreen.Close().Forget();
        return Task.CompletedTask;
    }

    public void OnSkipService(TimersSkipData data) => Skip(data).Forget();

    private async Task Skip(TimersSkipData data)
    {
        if (!Model.Skipped.Add(data.CarStateObject.Id)) return;
        TimersSkipScreen.Screen.RepaintNow();
        try
        {
            await TimerSkip.End(data.Slot);
        }
        finally
        {
            Model.Skipped.Remove(data.CarStateObject.Id);
            TimersSkipScreen.Screen.StartRepaintAsync();
        }
    }
}
