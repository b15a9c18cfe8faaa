using QVX.Cloud.Shared.Data;
using Vantra;

namespace QVX.UI;

/// <summary>How a test is driven. It is remembered for the next one.</summary>
public sealed class TestDriveSettingsPopup : ScreenPresenter<TestDriveSettingsPopup, TestDriveSettingsPopupModel, TestDriveSettingsPopupView, TestDriveSettingsPopupPresenter>
{
    /// <summary>It shows what the player chose, not what is stored.</summary>
    protected override bool FollowsData => false;

    protected override void OnWake() => Presenter.Setup();

    [Address("Screens/TestDriveSettingsPopup")]
    private static SceneObject Template() => new TestDriveSettingsPopup { Options = { OpenAsPopup = true } }.Build(new TestDriveSettingsPopupView());
}

public sealed class TestDriveSettingsPopupModel
{
    public IReadOnlyList<Distance> AvailableDistances { get; } = [Distance.Distance18, Distance.Distance14, Distance.Distance12, Distance.Distance1];
    public Distance Distance { get; set; }
    public bool HasBurnout { get; set; }
    public Surface RaceSurface { get; set; }

    /// <summary>The car waits for its driver when the light is green.</summary>
    public bool IsManualStart { get; set; }
}
