using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The campaign's classes side by side. The one with the next race leads on.</summary>
public sealed class CampaignClassesScreen : ScreenPresenter<CampaignClassesScreen, CampaignClassesScreenModel, CampaignClassesScreenView, CampaignClassesScreenPresenter>
{
    protected override void OnWake() => View!.Init(Presenter);

    protected override async Task AsyncActivate() => await RepaintAsyncTask();

    protected override void OnEnable()
    {
        base.OnEnable();
        GameLoop.Current.Part<Interface>().Select(View!.First);
    }
}
