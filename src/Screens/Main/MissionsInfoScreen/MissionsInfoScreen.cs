using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Explains what missions are for.</summary>
public sealed class MissionsInfoScreen : BaseScreen<MissionsInfoScreen>
{
    private readonly Button _closeButton = new();

    protected override void OnWake() => _closeButton.SetAction(static () => Close().Forget());

    protected override void OnEnable() => UserInterface.Current.Select(_closeButton);

    [Address("Screens/MissionsInfoScreen")]
    private static SceneObject Template() => new MissionsInfoScreen { Options = { OpenAsPopup = true } }.Build();

    private SceneObject Build()
    {
        Label title = new(), text = new();
        var popup = PopupFrame.Build(
            new("MissionsInfo") { this },
            PopupFrame.Head(title, _closeButton), PopupFrame.Text(text));
        title.Localize("lbl_menu_missions");
        text.Localize("lbl_missions_info");
        return popup;
    }
}
