using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shown if this version of the game is too old to race: the player can only update or quit.</summary>
public sealed class MinVersionScreen : ScreenPresenter<MinVersionScreen, MinVersionScreenModel, MinVersionScreenView, MinVersionScreenPresenter>
{
    protected override void OnEnable()
    {
        base.OnEnable();
        UserInterface.Current.Select(View!.UpdateButton.Object.ActiveSelf ? View.UpdateButton : View.QuitButton);
    }

    [Address("Screens/MinVersionScreen")]
    private static SceneObject Template() => new MinVersionScreen { Options = { DontProceedBackButton = true } }.Build(new MinVersionScreenView());
}

public sealed class MinVersionScreenModel
{
    public string StoreUrl { get; set; } = "";
}

public sealed class MinVersionScreenPresenter : Presenter<MinVersionScreenModel>
{
    public override Task UpdateModel()
    {
        Model.StoreUrl = Services.GameUrls.AndroidStoreUrl;
        return Task.CompletedTask;
    }

    public void OnUpdateButtonClick() => Desktop.Open(Model.StoreUrl);
}

public sealed class MinVersionScreenView : ScreenView<MinVersionScreenModel, MinVersionScreenPresenter>
{
    public Button UpdateButton { get; } = new() { Role = Style.Primary };
    public Button QuitButton { get; } = new();

    protected override SceneObject Build() => Motion.Screen(new("Version")
    {
        this,
        new SceneObject("street") { Place.Fill(), new CroppedPicture { Address = "Pictures/Street" } },
        GameTitle.Build(),
        new SceneObject("headline") { Place.OnScreen(64, 524, 1200, 64, Align.TopLeft), new Label { Role = new(52, 850, 75) }, new Localized("lbl_version_title") },
        new SceneObject("text")
        {
            Place.OnScreen(64, 596, 760, 88, Align.TopLeft), new Label { Role = Style.PopupBody, Color = Style.SecondText, Wraps = true, Align = Align.TopLeft },
            new Localized("lbl_version"),
        },
        new SceneObject("buttons")
        {
            Place.OnScreen(78, 728, 900, 128, Align.TopLeft), new Row { Spacing = 40 },
            new SceneObject("update") { Place.Size(410, 128), UpdateButton.AddClick(Presenter.OnUpdateButtonClick), new Localized("lbl_version_btn") },
            new SceneObject("quit") { Place.Size(280, 88), QuitButton.AddClick(Window.Quit), new Localized("lbl_quit_btn") },
        },
    });

    /// <summary>Hides the button if no address for the update is configured.</summary>
    public override void Repaint(MinVersionScreenModel model) => UpdateButton.Object.SetActive(model.StoreUrl.Length > 0);
}
