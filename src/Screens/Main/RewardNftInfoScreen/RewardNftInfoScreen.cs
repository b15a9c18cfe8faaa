using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Why a reward could not be taken.</summary>
public sealed class RewardNftInfoScreen : BaseScreen<RewardNftInfoScreen>
{
    [Authored] public required Button CloseButton { get; init; }
    [Authored] public required Button Understood { get; init; }

    protected override void OnWake()
    {
        CloseButton.AddClick(static () => Close().Forget());
        Understood.AddClick(static () => Close().Forget());
    }

    [Address("Screens/RewardNftInfoScreen")]
    private static SceneObject Template()
    {
        Button close = new(), understood = new() { Role = Style.Primary };
        Label title = new(), text = new();
        var popup = PopupFrame.Build(
            new("RewardNftInfo") { new RewardNftInfoScreen { Options = { OpenAsPopup = true }, CloseButton = close, Understood = understood } },
            PopupFrame.Head(title, close), PopupFrame.Text(text), PopupFrame.Answers(null, understood));
        title.Localize("lbl_reward_locked_title");
        text.Localize("lbl_reward_locked");
        understood.Localize("lbl_got_it_btn");
        return popup;
    }
}
