using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The menu of a member, 186×56. Its one entry depends on the player and on the member.</summary>
public sealed class MemberItemMenu : UiComponent
{
    private MemberItemMenuType _menuType;

    public Button Entry { get; } = new() { Role = Style.Danger };

    public event Action? OnDisbandClub, OnDeletePlayer, OnQuitClub;

    public SceneObject Build(RectTransform place) => new("entry", active: false) { place, this, new UiGroup(), Entry, new Localized() };

    public void Setup() => Entry.SetAction(() => (_menuType switch
    {
        MemberItemMenuType.DisbandClub => OnDisbandClub,
        MemberItemMenuType.LeaveClub => OnQuitClub,
        _ => OnDeletePlayer,
    }).Fire());

    public void Repaint(MemberItemMenuType menuType)
    {
        _menuType = menuType;
        Entry.Localize(menuType switch
        {
            MemberItemMenuType.DisbandClub => "lbl_club_disband_btn",
            MemberItemMenuType.LeaveClub => "lbl_exit_btn",
            _ => "lbl_remove_btn",
        });
    }
}
