using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>What missions are good for.</summary>
public sealed class MissionsInfoScreen : BaseScreen<MissionsInfoScreen>
{
    [Authored] public required Button CloseButton { get; init; }

    protected override void OnWake() => CloseButton.SetAction(static () => Close().Forget());

    protected override void OnEnable() => GameLoop.Current.Part<Interface>().Select(CloseButton);

    [Address("Screens/MissionsInfoScreen")]
    private static SceneObject Template()
    {
        Label title = new(), text = new();
        Button close = new();
        var popup = PopupFrame.Build(
            new("MissionsInfo") { new MissionsInfoScreen { Options = { OpenAsPopup = true }, CloseButton = close } },
            PopupFrame.Head(title, close), PopupFrame.Text(text));
        title.Localize("lbl_menu_missions");
        text.Localize("lbl_missions_info");
        return popup;
    }
}
