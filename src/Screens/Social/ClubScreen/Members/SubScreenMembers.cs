using System.Numerics;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Lists the members of the club. While a menu is open, all other rows are dimmed, and clicking beside it closes it.</summary>
public sealed class SubScreenMembers : UiComponent
{
    private const float Dim = .5f;

    private readonly Label _count = new() { Role = Style.Caption, Color = Style.SecondText };
    private readonly PointerTrigger _outside = new();
    private readonly SceneObject _loadingIndicator = new("waiting") { Place.Fill(top: 48), new LoadingIndicator() };

    private readonly UIPool<ClubMemberItemView> _members = new();
    private ClubScreenPresenter _presenter = null!;
    private ClubMemberItemView? _opened;

    public SceneObject Build(RectTransform place)
    {
        var grid = new Grid { CellSize = new Vector2(549, 84), Columns = 2, Spacing = 16, RowSpacing = 8 };
        return new("members")
        {
            place, this, _outside,
            new SceneObject("count") { Place.Across(0, 40), _count },
            ScrollList.Build("all", Place.Fill(top: 48), grid, _members.First(static () => new ClubMemberItemView().Build())), _loadingIndicator,
        };
    }

    public void Init(ClubScreenPresenter presenter)
    {
        _presenter = presenter;
        _outside.Add(PointerKind.Down, _ => ShowMenu(null));
    }

    public void Repaint(ClubMembersModel model)
    {
        _count.Text = model.MembersDetails.Count == 0 ? "" : "lbl_club_members".Localize(model.MembersDetails.Count, ClubData.MaxMembers);
        _loadingIndicator.SetActive(model.IsBusy);
        _members.Rebuild(model.MembersDetails, static (row, member, index) => row.Repaint(member, index + 1), (row, _) =>
        {
            row.Setup(_presenter);
            row.MenuOpenedAction += OnMenuButtonClick;
        });
        ShowMenu(_opened is { IsMenuOpen: true } ? _opened : null); // its member may have left, or be in another row now
    }

    private void OnMenuButtonClick(ClubMemberItemView pressed) => ShowMenu(pressed.IsMenuOpen ? null : pressed);

    private void ShowMenu(ClubMemberItemView? opened)
    {
        _opened = opened;
        for (var i = 0; i < _members.Count; i++)
        {
            _members[i].ShowMenu(_members[i] == opened);
            _members[i].CanvasGroup.Opacity = opened is null || _members[i] == opened ? 1 : Dim;
        }
    }
}
