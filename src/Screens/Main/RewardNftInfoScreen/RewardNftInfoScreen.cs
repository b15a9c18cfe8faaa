using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Explains why a reward could not be claimed.</summary>
public sealed class RewardNftInfoScreen : BaseScreen<RewardNftInfoScreen>
{
    private readonly Button _closeButton = new();
    private readonly Button _understood = new() { Role = Style.Primary };

    protected override void OnWake()
    {
        _closeButton.AddClick(static () => Close().Forget());
        _understood.AddClick(static () => Close().Forget());
    }

    [Address("Screens/RewardNftInfoScreen")]
    private static SceneObject Template() => new RewardNftInfoScreen { Options = { OpenAsPopup = true } }.Build();

    private SceneObject Build()
    {
        Label title = new(), text = new();
        var popup = PopupFrame.Build(
            new("RewardNftInfo") { this },
            PopupFrame.Head(title, _closeButton), PopupFrame.Text(text), PopupFrame.Answer(_understood, "lbl_got_it_btn"));
        title.Localize("lbl_reward_locked_title");
        text.Localize("lbl_reward_locked");
        return popup;
    }
}
