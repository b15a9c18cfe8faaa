using QVX.Cloud.Shared.Data.Club;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Ranks the best clubs and the player's own.</summary>
public sealed class ClubLeaderboardScreen : ScreenPresenter<ClubLeaderboardScreen, ClubLeaderboardScreenModel, ClubLeaderboardScreenView, ClubLeaderboardScreenPresenter>
{
    protected override void LoadData() => Presenter.LoadClubs();

    protected override void OnLeftStack() => Presenter.Forget();

    [Address("Screens/ClubLeaderboardScreen")]
    private static SceneObject Template() => new ClubLeaderboardScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } }.Build(new ClubLeaderboardScreenView());
}

/// <summary>What clubs are ranked by.</summary>
public enum ClubLeaderboardType
{
    Level,
    Points,
    Workshops,
}

public sealed class ClubLeaderboardScreenModel
{
    public ClubLeaderboardType Board { get; set; }
    public IReadOnlyList<ClubLeaderboardItemModel> Items { get; set; } = [];
    public bool IsLoading { get; set; }
}

public enum ClubLeaderboardItemType
{
    /// <summary>The player's own club.</summary>
    PlayerItem = 0,
    OtherMemberItem = 1,
}

/// <param name="Rank">0 for the player's own club if it is not among the best, whose places are unknown below them.</param>
public sealed record ClubLeaderboardItemModel(int Rank, int Points, string Icon, string ClubName, string ClubOwner, ClubLeaderboardItemType Type);

public sealed class ClubLeaderboardScreenPresenter : Presenter<ClubLeaderboardScreenModel>
{
    private readonly Fetched<IReadOnlyList<RankedClub>> _clubs = new();

    /// <summary>
    /// The number of workshops by the tag of the club. Each club needs a request of its own, so they are only counted once per visit,
    /// and only if the player wants to see them.
    /// </summary>
    private readonly Fetched<Dictionary<string, int>> _workshops = new();

    private ClubLeaderboardType _board = ClubLeaderboardType.Points;

    private sealed record RankedClub(ClubDetails Details, string Owner, bool IsAmongBest);

    public override Task UpdateModel()
    {
        var ownTag = Services.Club.CurrentClubDetails?.Tag;
        Model.Board = _board;
        Model.IsLoading = _clubs.IsLoading || (_board == ClubLeaderboardType.Workshops && _workshops.IsLoading);
        var clubs = _board == ClubLeaderboardType.Workshops && _workshops.Value is null ? null : _clubs.Value; // not ranked by what is unknown
        Model.Items =
        [
            .. (clubs ?? []).OrderByDescending(ValueOf).ThenByDescending(club => club.Details.Points).Select((club, index) =>
                new ClubLeaderboardItemModel(club.IsAmongBest ? index + 1 : 0, ValueOf(club), club.Details.Icon, club.Details.Name, club.Owner,
                    club.Details.Tag == ownTag ? ClubLeaderboardItemType.PlayerItem : ClubLeaderboardItemType.OtherMemberItem)),
        ];
        return Task.CompletedTask;
    }

    public void LoadClubs()
    {
        if (Services.User.GameContext is null) return;
        _clubs.Fetch(Load).Forget();
        if (_board == ClubLeaderboardType.Workshops) _workshops.Fetch(CountWorkshops).Forget();
        else _workshops.Forget();
    }

    /// <summary>Stops counting workshops: calls are made one at a time, so the player's next ones would wait for all of these.</summary>
    public void Forget() => _workshops.Forget();

    public void OnShowLevelLeaderboard(bool isOn) => Show(ClubLeaderboardType.Level, isOn);
    public void OnShowClubPointsLeaderboard(bool isOn) => Show(ClubLeaderboardType.Points, isOn);
    public void OnShowWorkshopLeaderboard(bool isOn) => Show(ClubLeaderboardType.Workshops, isOn);

    private void Show(ClubLeaderboardType board, bool isOn)
    {
        if (!isOn) return;
        _board = board;
        if (board == ClubLeaderboardType.Workshops && _workshops is { Value: null, IsLoading: false }) _workshops.Fetch(CountWorkshops).Forget();
        Screens.ReportChange();
    }

    private int ValueOf(RankedClub club) => _board switch
    {
        ClubLeaderboardType.Level => club.Details.Level,
        ClubLeaderboardType.Points => club.Details.Points,
        _ => _workshops.Value?.GetValueOrDefault(club.Details.Tag) ?? 0,
    };

    private static async Task<IReadOnlyList<RankedClub>> Load()
    {
        var best = await Services.Club.GetAllClubs();
        var clubs = AddOwn(best);
        var owners = await Services.PlayersData.GetPlayersData([.. clubs.Select(club => club.OwnerId)]);
        return [.. clubs.Select(club => new RankedClub(club, owners.GetValueOrDefault(club.OwnerId)?.Name ?? "Unknown", best.Contains(club)))];
    }

    /// <summary>Adds the player's own club, however far below the best it ranks.</summary>
    private static List<ClubDetails> AddOwn(List<ClubDetails> best) =>
        Services.Club.CurrentClubDetails is { } own && !best.Exists(club => club.Tag == own.Tag) ? [.. best, own] : best;

    private async Task<Dictionary<string, int>> CountWorkshops()
    {
        Dictionary<string, int> counts = [];
        foreach (var club in AddOwn(await Services.Club.GetAllClubs()))
        {
            if (!_workshops.IsLoading) break; // the player has left
            var workshop = (await Services.Server.MethodExecutor.FetchClubWorkshop(Services.User.Game.PlayerId, club.Tag)).Workshop;
            counts[club.Tag] = workshop?.NftSlots.Count(slot => !slot.IsEmpty) ?? 0;
        }
        return counts;
    }
}

public sealed class ClubLeaderboardScreenView : ScreenView<ClubLeaderboardScreenModel, ClubLeaderboardScreenPresenter>
{
    private readonly ToggleGroup _boards = new();
    private readonly Toggle _level = new(), _points = new() { IsOn = true }, _workshops = new();
    private readonly UIPool<ClubLeaderboardItemView> _items = new();
    private readonly UiGroup _rows = new();
    private readonly Label _value = new() { Role = Style.Caption, Color = Style.SecondText, Align = Align.MiddleRight };
    private readonly SceneObject _waiting = new("waiting") { List(), new LoadingIndicator() }, _empty = EmptyState.Build(List(), Icon.Trophy, "lbl_coming_soon");

    protected override SceneObject Build() => Motion.Screen(new SceneObject("ClubLeaderboard") { this, _boards }.AddGarageGround().With(
        SocialPieces.Tab(0, Icon.Club, "lbl_level", _level.AddClick(Presenter.OnShowLevelLeaderboard), group: _boards),
        SocialPieces.Tab(1, Icon.Trophy, "lbl_points", _points.AddClick(Presenter.OnShowClubPointsLeaderboard), group: _boards),
        SocialPieces.Tab(2, Icon.Workshop, "lbl_workshops", _workshops.AddClick(Presenter.OnShowWorkshopLeaderboard), group: _boards), KeyHint.ForTabs(_boards),
        new SceneObject("heads")
        {
            Place.OnScreen(290, 144, 1566, 40), Head(24, "lbl_board_place"), Head(216, "lbl_menu_club"), Head(780, "lbl_clubleader"),
            new SceneObject("value") { Place.At(24, 0, 400, 40, Align.TopRight), _value, new Localized() },
        },
        BuildRows(), _waiting, _empty, new TopWidget().Build("lbl_club_board")));

    public override void Repaint(ClubLeaderboardScreenModel model)
    {
        _items.Rebuild(model.Items, static (row, item, _) => row.Repaint(item));
        _value.Localize(model.Board switch { ClubLeaderboardType.Level => "lbl_level", ClubLeaderboardType.Points => "lbl_points", _ => "lbl_workshops" });
        _rows.Opacity = model.IsLoading ? SocialPieces.OldRows : 1;
        _waiting.SetActive(model is { IsLoading: true, Items.Count: 0 });
        _empty.SetActive(model is { IsLoading: false, Items.Count: 0 });
    }

    protected override void OnEnable() => UserInterface.Current.Select(_level.IsOn ? _level : _points.IsOn ? _points : _workshops);

    private SceneObject BuildRows()
    {
        var rows = ScrollList.Build("list", List(), new Column { Stretches = true, Spacing = 8 }, _items.First(static () => new ClubLeaderboardItemView().Build()));
        rows.Add(_rows);
        return rows;
    }

    private static RectTransform List() => Place.OnScreen(290, 192, 1566, 824).StretchDown();

    private static SceneObject Head(float x, string key) =>
        new(key) { Place.At(x, 0, 400, 40), new Label { Role = Style.Caption, Color = Style.SecondText }, new Localized(key) };
}
