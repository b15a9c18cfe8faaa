using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>What there is to do today, this week and any time, and the gifts of the day above it.</summary>
public sealed class MissionsScreen : ScreenPresenter<MissionsScreen, MissionsScreenModel, MissionsScreenView, MissionsScreenPresenter>
{
    public async Task RepaintAndSelect()
    {
        await RepaintAsyncTask();
        if (Screens.CurrentScreen == this) Interface.Current.Select(View!.First);
    }

    protected override async Task AsyncActivate()
    {
        await RepaintAsyncTask();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Interface.Current.Select(View!.First);
    }

    [Address("Screens/MissionsScreen")]
    private static SceneObject Template() => new MissionsScreen { Options = { AdditiveScene = SceneLoader.HomeSceneName } }.Build(new MissionsScreenView());
}
