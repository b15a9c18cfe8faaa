using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>How a test is driven. It is remembered for the next one.</summary>
public sealed class TestDriveSettingsPopup : ScreenPresenter<TestDriveSettingsPopup, TestDriveSettingsPopupModel, TestDriveSettingsPopupView, TestDriveSettingsPopupPresenter>
{
    /// <summary>It shows what the player chose, not what is stored.</summary>
    protected override bool FollowsData => false;

    protected override void OnWake()
    {
        Presenter.Setup();
        View!.Init(Presenter);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        GameLoop.Current.Part<Interface>().Select(View!.StartButton);
    }

    [Address("Screens/TestDriveSettingsPopup")]
    private static SceneObject Template()
    {
        Label title = new();
        Button close = new(), start = new() { Role = Style.Primary, Icon = Icon.Flag };
        Toggle burnout = new(), rain = new(), manual = new();
        ToggleGroup distances = new();
        DistanceVariantItem distance = new();
        var popup = PopupFrame.Build(
            new("TestDrive")
            {
                new TestDriveSettingsPopup { Options = { OpenAsPopup = true } },
                new TestDriveSettingsPopupView { StartButton = start, CloseButton = close, Distance = distance, HasBurnout = burnout, RaceSurface = rain, ManualStart = manual },
            },
            PopupFrame.Head(title, close),
            new SceneObject("distances") { Place.Size(height: 64), distances, new Row { Spacing = 16 }, distance.Build(Place.Size(152, 64), distances) },
            new SceneObject("choices")
            {
                Place.Size(height: 3 * 68 + 2 * 8), new Column { Spacing = 8, Stretches = true },
                Choice(Icon.Tyre, LocalizationKey.Burnout, burnout), Choice(Icon.Rain, LocalizationKey.Rain, rain), Choice(Icon.Lights, "lbl_testdrive_manual", manual),
            },
            PopupFrame.Answers(null, start));
        title.Localize("mode_test");
        start.Localize("lbl_testdrive_start_btn");
        return popup;
    }

    private static SceneObject Choice(Icon icon, string name, Toggle toggle) => new(name)
    {
        Place.Size(height: 68), new Panel { Role = Style.Row.Normal.Box! },
        new SceneObject("icon") { Place.At(20, 18, 32, 32), new Image { Sprite = icon, Color = Style.SecondText } },
        new SceneObject("name") { Place.At(72, 0, 450, 68), new Label { Role = Style.RowTitle, Fit = TextFit.Shrink }, new Localized(name) },
        new SceneObject("switch") { Place.At(20, 0, 96, 48, Align.MiddleRight), toggle },
    };
}
