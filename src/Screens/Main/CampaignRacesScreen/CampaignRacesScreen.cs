using SerializationData.Balance.Impl.Campaign;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The races of a chapter, and all about the chosen one. The next one is chosen already, so that a race is one press away.</summary>
public sealed class CampaignRacesScreen : ScreenPresenter<CampaignRacesScreen, CampaignRacesScreenModel, CampaignRacesScreenView, CampaignRacesScreenPresenter>
{
    /// <param name="picture">The chapter's part of the street, which becomes the whole.</param>
    public static Task Open(CampaignChapterBalance selectedChapter, RawImage? picture = null)
    {
        GetPresenter().Setup(selectedChapter);
        if (picture is not null) Screen.View!.Street.GrowFrom(picture);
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
        Interface.Current.Select(View!.Details.Race);
    }

    [Address("Screens/CampaignRacesScreen")]
    private static SceneObject Template() => new CampaignRacesScreen().Build(new CampaignRacesScreenView());
}
