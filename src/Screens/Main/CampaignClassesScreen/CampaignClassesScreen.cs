using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The campaign's classes side by side. The one with the next race leads on.</summary>
public sealed class CampaignClassesScreen : ScreenPresenter<CampaignClassesScreen, CampaignClassesScreenModel, CampaignClassesScreenView, CampaignClassesScreenPresenter>
{
    protected override async Task AsyncActivate()
    {
        await RepaintAsyncTask();
        await Object.WaitForPictures();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Interface.Current.Select(View!.First);
    }

    [Address("Screens/CampaignClassesScreen")]
    private static SceneObject Template() => new CampaignClassesScreen { Options = { AdditiveScene = SceneLoader.HomeSceneName } }.Build(new CampaignClassesScreenView());
}
