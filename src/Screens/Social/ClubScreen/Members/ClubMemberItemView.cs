using QVX.Cloud.Shared.Data.Club;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A member of the club, 549×84. His menu has one entry, which slides in where his number gives way.</summary>
public sealed class ClubMemberItemView : UiComponent
{
    private const string OpenMenuState = "Open", CloseMenuState = "Close";

    private static readonly ControlStyle Plain = Style.Row with { Hover = Style.Row.Normal, Pressed = Style.Row.Normal };

    private ClubMemberDetails _member = new(null, ClubRole.None);

    /// <summary>Its menu is to be opened, or closed again.</summary>
    public event Action<ClubMemberItemView>? MenuOpenedAction;

    [Authored] public UiGroup CanvasGroup { get; private set; } = null!;
    [Authored] public Planimator MenuAnimator { get; private set; } = null!;
    [Authored] public Panel Ground { get; private set; } = null!;
    [Authored] public Label PositionText { get; private set; } = null!;
    [Authored] public Portrait PlayerIcon { get; private set; } = null!;
    [Authored] public Label MemberNameText { get; private set; } = null!;
    [Authored] public Label ClubRoleText { get; private set; } = null!;
    [Authored] public Button MenuButton { get; private set; } = null!;
    [Authored] public MemberItemMenu Menu { get; private set; } = null!;

    public bool IsMenuOpen { get; private set; }

    public SceneObject Build()
    {
        (CanvasGroup, Ground, PlayerIcon) = (new(), new() { Role = Plain.Normal.Box! }, new());
        (PositionText, MemberNameText) = (new() { Role = Style.PanelFigure }, new() { Role = Style.RowTitle, HasMarkup = false, Fit = TextFit.Shrink });
        (ClubRoleText, MenuButton, Menu) = (new() { Role = Style.Note }, new() { Role = Style.Tool, Icon = Icon.More }, new());
        var open = Motion.State(OpenMenuState,
            [new("number", Animated.Opacity, 1, 0, .12f, Ease.Out)], [new("who", Animated.ShiftX, 0, -60, .2f, Ease.Out)],
            Motion.Active("entry", true), Motion.Slide("entry", new(32, 0)));
        MenuAnimator = new() { States = { open, open.Reversed(CloseMenuState, .16f) } };
        return new("member")
        {
            this, CanvasGroup, MenuAnimator, Ground,
            new SceneObject("number") { Place.At(20, 0, 60, 84), new UiGroup(), PositionText },
            new SceneObject("who")
            {
                Place.At(72, 0, 390, 84), new SceneObject("portrait") { Place.At(0, 14, 56, 56), PlayerIcon },
                new SceneObject("name") { Place.At(76, 10, 300, 36), MemberNameText }, new SceneObject("role") { Place.At(76, 44, 300, 28), ClubRoleText, new Localized() },
            },
            Menu.Build(Place.At(84, 14, 186, 56, Align.TopRight)),
            new SceneObject("menu") { Place.At(14, 14, 56, 56, Align.TopRight), MenuButton },
        };
    }

    public void Setup(ClubScreenPresenter presenter)
    {
        MenuButton.SetAction(() => MenuOpenedAction?.Invoke(this));
        Menu.Setup();
        Menu.OnDisbandClub += () => Choose(presenter.OnDisbandClub);
        Menu.OnQuitClub += () => Choose(presenter.OnQuitClub);
        Menu.OnDeletePlayer += () => Choose(() => presenter.OnDeletePlayer(_member.Name ?? "", _member.Id ?? ""));

        void Choose(Action action)
        {
            MenuOpenedAction?.Invoke(this);
            action();
        }
    }

    /// <param name="position">From 1.</param>
    public void Repaint(ClubMemberDetails member, int position)
    {
        _member = member;
        UpdatePlayerLayouts(member.Id == Services.Player.Context?.PlayerId, ClubMembership.IsOwner);
        (PositionText.Text, MemberNameText.Text) = ($"{position}", member.Name ?? "");
        PlayerIcon.Set(member.Id, member.Name);
        SetRoleName(member.Role);
    }

    private void SetRoleName(ClubRole role)
    {
        if (role != ClubRole.None) ClubRoleText.Localize(role == ClubRole.Owner ? "lbl_clubleader" : "lbl_clubmember");
        ClubRoleText.OwnColor = role == ClubRole.Owner ? Style.Wait : Style.SecondText;
    }

    /// <summary>The player's own row looks different, and who may do what decides the menu.</summary>
    private void UpdatePlayerLayouts(bool isPlayer, bool isOwner)
    {
        PositionText.OwnColor = isPlayer ? Style.Go : Style.QuietText;
        Ground.Role = isPlayer ? Style.Row.Chosen!.Box! : Plain.Normal.Box!;
        MenuButton.Object.SetActive(isPlayer || isOwner);
        Menu.Repaint(GetMenuType(isPlayer, isOwner));
    }

    public void ShowMenu(bool isOpen)
    {
        if (IsMenuOpen == isOpen) return;
        IsMenuOpen = isOpen;
        MenuButton.Icon = isOpen ? Icon.Cross : Icon.More;
        MenuAnimator.Play(isOpen ? OpenMenuState : CloseMenuState, isOpen ? null : () => Menu.Object.SetActive(false));
    }

    protected override void OnDisable()
    {
        if (!IsMenuOpen) return;
        (IsMenuOpen, MenuButton.Icon) = (false, Icon.More);
        MenuAnimator.Sample01(CloseMenuState, 1);
        Menu.Object.SetActive(false);
    }

    /// <summary>Only the leader sends others away, and nobody sends away himself.</summary>
    private static MemberItemMenuType GetMenuType(bool isPlayer, bool isOwner) => (isPlayer, isOwner) switch
    {
        (true, true) => MemberItemMenuType.DisbandClub,
        (_, true) => MemberItemMenuType.DeleteFromClub,
        _ => MemberItemMenuType.LeaveClub,
    };
}
