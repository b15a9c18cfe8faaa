/*
 * Wraps a button-shaped toggle that reports its season to the presenter when switched on. Build
 * must come before Init, because Toggle is null until then.
 */
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The toggle that shows the leaderboard of a season, 200×56.</summary>
public sealed class PvpLeaderboardSeasonToggleView : UiComponent
{
    private int _seasonNum;

    public Toggle Toggle { get; private set; } = null!;

    public SceneObject Build(ToggleGroup seasons)
    {
        Toggle = new() { Shape = ToggleShape.Button, Role = Style.Choice, Group = seasons };
        return new("season") { Place.Size(200, 56), this, Toggle, new Localized() };
    }

    public void Init(PvpDuelsLeaderboardScreenPresenter presenter) => Toggle.AddClick(isOn =>
    {
        // The number is read at the click, so the handler added once by Init follows later
        // repaints.
        if (isOn) presenter.OnSelectSeason(_seasonNum);
    });

    public void Repaint(LeaderboardSeasonModel season, bool isSelected)
    {
        _seasonNum = season.SeasonNum;
        Get<Localized>()!.Set(season.IsFinished ? "lbl_board_last_season" : "lbl_board_this_season");
        // A season that is not selected leaves its toggle as it is.
        if (isSelected) Toggle.SetSilently(true);
    }
}
