using QVX.Render;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>What a test drive was worth, beside the one before it.</summary>
public sealed class TestDriveResultScreen : ScreenPresenter<TestDriveResultScreen, TestDriveResultScreenModel, TestDriveResultScreenView, TestDriveResultScreenPresenter>
{
    public static Task Open(RaceOutcome outcome)
    {
        GetPresenter().Setup(outcome.Race);
        return Open();
    }

    protected override Task AsyncActivate() => RepaintAsyncTask();

    protected override void OnEnable()
    {
        base.OnEnable();
        Interface.Current.Select(View!.ReturnTuningButton);
    }

    [Address("Screens/TestDriveResultScreen")]
    private static SceneObject Template() => new TestDriveResultScreen { Options = { DontProceedBackButton = true } }.Build(new TestDriveResultScreenView());
}
