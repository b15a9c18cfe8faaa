using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The classes that race for points this season.</summary>
public sealed class DivisionsTierScreen : ScreenPresenter<DivisionsTierScreen, DivisionsTierScreenModel, DivisionsTierScreenView, DivisionsTierScreenPresenter>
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
        LoadSeason().Forget();
    }

    private async Task LoadSeason()
    {
        if (await Presenter.LoadSeason()) StartRepaintAsync();
    }

    [Address("Screens/DivisionsTierScreen")]
    private static SceneObject Template() => new DivisionsTierScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } }.Build(new DivisionsTierScreenView());
}
