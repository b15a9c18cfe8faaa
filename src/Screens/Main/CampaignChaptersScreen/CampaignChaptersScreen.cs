using SerializationData.Balance.Impl.Campaign;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The chapters of one class: together they are one street.</summary>
public sealed class CampaignChaptersScreen : ScreenPresenter<CampaignChaptersScreen, CampaignChaptersScreenModel, CampaignChaptersScreenView, CampaignChaptersScreenPresenter>
{
    public static Task Open(CampaignClassBalance selectedClass)
    {
        GetPresenter().Setup(selectedClass);
        return Open();
    }

    protected override async Task AsyncActivate()
    {
        await RepaintAsyncTask();
        await Object.WaitForPictures();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (View!.First is not { } first) return;
        Interface.Current.Select(first.Button);
        View.Scroll.Show(first.Rect);
    }

    [Address("Screens/CampaignChaptersScreen")]
    private static SceneObject Template() => new CampaignChaptersScreen { Options = { AdditiveScene = SceneLoader.HomeSceneName } }.Build(new CampaignChaptersScreenView());
}
