using QVX.Cloud.Shared.Data.Club;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A member of the club, 549×84. The menu has one entry, which slides in while the member's number disappears.</summary>
public sealed class ClubMemberItemView : UiComponent
{
    private const string OpenMenuState = "Open", CloseMenuState = "Close";

    private static readonly ControlStyle Plain = Style.Row with { Hover = Style.Row.Normal, Pressed = Style.Row.Normal };

    private Planimator _menuAnimator = null!;
    private readonly Panel _ground = new() { Role = Plain.Normal.Box! };
    private readonly Label _positionText = new() { Role = Style.PanelFigure };
    private readonly PlayerAvatar _playerIcon = new();
    private readonly Label _memberNameText = new() { Role = Style.RowTitle, HasMarkup = false, Fit = TextFit.Shrink };
    private readonly Label _clubRoleText = new() { Role = Style.Note };
    private readonly Button _menuButton = new() { Role = Style.Tool, Icon = Icon.More };
    private readonly MemberItemMenu _menu = new();

    private ClubMemberDetails _member = new(null, ClubRole.None);

    public UiGroup CanvasGroup { get; } = new();

    /// <summary>Raised when the menu should be opened, or closed again.</summary>
    public event Action<ClubMemberItemView>? MenuOpenedAction;

    public bool IsMenuOpen { get; private set; }

    public SceneObject Build()
    {
        var open = Motion.State(OpenMenuState,
            [new("number", Animated.Opacity, 1, 0, .12f, Ease.Out)], [new("who", Animated.ShiftX, 0, -60, .2f, Ease.Out)],
            Motion.Active("entry", true), Motion.Slide("entry", new(32, 0)));
        _menuAnimator = new() { States = { open, open.Reversed(CloseMenuState, .16f) } };
        return new("member")
        {
            this, CanvasGroup, _menuAnimator, _ground,
            new SceneObject("number") { Place.At(20, 0, 60, 84), new UiGroup(), _positionText },
            new SceneObject("who")
            {
                Place.At(72, 0, 390, 84), new SceneObject("portrait") { Place.At(0, 14, 56, 56), _playerIcon },
                new SceneObject("name") { Place.At(76, 10, 300, 36), _memberNameText }, new SceneObject("role") { Place.At(76, 44, 300, 28), _clubRoleText, new Localized() },
            },
            _menu.Build(Place.At(84, 14, 186, 56, Align.TopRight)),
            new SceneObject("menu") { Place.At(14, 14, 56, 56, Align.TopRight), _menuButton },
        };
    }

    public void Setup(ClubScreenPresenter presenter)
    {
        _menuButton.SetAction(() => MenuOpenedAction?.Invoke(this));
        _menu.Setup();
        _menu.OnDisbandClub += () => Choose(presenter.OnDisbandClub);
        _menu.OnQuitClub += () => Choose(presenter.OnQuitClub);
        _menu.OnDeletePlayer += () => Choose(() => presenter.OnDeletePlayer(_member.Name ?? "", _member.Id ?? ""));

        void Choose(Action action)
        {
            MenuOpenedAction?.Invoke(this);
            action();
        }
    }

    /// <param name="position">From 1.</param>
    public void Repaint(ClubMemberDetails member, int position)
    {
        if (member.Id != _member.Id) CloseMenu(); // it was opened for another member
        _member = member;
        UpdatePlayerLayouts(member.Id == Services.User.GameContext?.PlayerId, ClubMembership.IsOwner);
        (_positionText.Text, _memberNameText.Text) = ($"{position}", member.Name ?? "");
        _playerIcon.Set(member.Id, member.Name);
        SetRoleName(member.Role);
    }

    private void SetRoleName(ClubRole role)
    {
        if (role != ClubRole.None) _clubRoleText.Localize(role == ClubRole.Owner ? "lbl_clubleader" : "lbl_clubmember");
        _clubRoleText.OwnColor = role == ClubRole.Owner ? Style.Wait : Style.SecondText;
    }

    /// <summary>Highlights the player's own row, and chooses the menu by what the player may do.</summary>
    private void UpdatePlayerLayouts(bool isPlayer, bool isOwner)
    {
        _positionText.OwnColor = isPlayer ? Style.Go : Style.QuietText;
        _ground.Role = isPlayer ? Style.Row.Chosen!.Box! : Plain.Normal.Box!;
        _menuButton.Object.SetActive(isPlayer || isOwner);
        _menu.Repaint(GetMenuType(isPlayer, isOwner));
    }

    public void ShowMenu(bool isOpen)
    {
        if (IsMenuOpen == isOpen) return;
        IsMenuOpen = isOpen;
        _menuButton.Icon = isOpen ? Icon.Cross : Icon.More;
        _menuAnimator.Play(isOpen ? OpenMenuState : CloseMenuState, isOpen ? null : () => _menu.Object.SetActive(false));
    }

    protected override void OnDisable() => CloseMenu();

    /// <summary>Closes the menu without an animation.</summary>
    private void CloseMenu()
    {
        if (!IsMenuOpen) return;
        (IsMenuOpen, _menuButton.Icon) = (false, Icon.More);
        _menuAnimator.Sample01(CloseMenuState, 1);
        _menu.Object.SetActive(false);
    }

    /// <summary>Only the leader can remove members, except themselves.</summary>
    private static MemberItemMenuType GetMenuType(bool isPlayer, bool isOwner) => (isPlayer, isOwner) switch
    {
        (true, true) => MemberItemMenuType.DisbandClub,
        (_, true) => MemberItemMenuType.DeleteFromClub,
        _ => MemberItemMenuType.LeaveClub,
    };
}
