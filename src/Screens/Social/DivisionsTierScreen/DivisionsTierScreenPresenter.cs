using Vantra;

namespace QVX.UI;

public sealed class DivisionsTierScreenPresenter : Presenter<DivisionsTierScreenModel>
{
    private readonly SeasonClock _clock = new();

    public override Task UpdateModel()
    {
        if (Services.User.GameContext is not { } player) return Task.CompletedTask;
        var balance = player.GameBalance;
        Model.DivisionSeasonBalance = balance.DivisionSeasonBalance;
        (Model.SeasonEnd, Model.SeasonNumber) = Model.DivisionSeasonBalance is { } season ? (_clock.GetEnd(season), SeasonClock.GetNumber(season)) : default;
        Model.Classes = [.. balance.CampaignClasses.OrderBy(static campaign => campaign.Order).Select(static campaign => new CampaignClassTileModel { Balance = campaign })];
        return Task.CompletedTask;
    }

    public Task<bool> LoadSeason() => _clock.Load();

    public void OpenTier() => DivisionsScreen.Open().Forget();

    /// <summary>The class does not race this season.</summary>
    public void OnShowInfoPopup() => InfoPopup.Open("lbl_coming_soon");

    public void OnInfoButtonClicked() => InfoPopup.Open("lbl_divisions_description");
}
