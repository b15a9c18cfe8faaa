using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows the owner of a collectible.</summary>
public sealed class NftOwnerWidget : UiComponent
{
    private string _playerId = "";

    public Label PlayerName { get; } = new() { Role = Style.RowTitle, HasMarkup = false, Fit = TextFit.Shrink };

    public SceneObject Build(RectTransform place) => new("owner")
    {
        place, this,
        new SceneObject("title") { Place.At(0, 0, 140, 40), new Label { Role = Style.Detail, Color = Style.QuietText }, new Localized("lbl_collection_owner") },
        new SceneObject("name") { Place.At(142, 0, 500, 40), PlayerName, new Localized() },
    };

    public void Repaint(string nftId, string playerId)
    {
        _playerId = playerId;
        if (Services.NftInventory.HasItem(nftId)) PlayerName.Localize("lbl_collection_you", Services.User.Name);
        else ShowName(playerId).Forget();
    }

    /// <summary>Shows the name once it is loaded, unless another collectible is shown by then.</summary>
    private async Task ShowName(string playerId)
    {
        PlayerName.Localize("");
        try
        {
            var player = await Services.PlayersData.GetPlayerData(playerId);
            if (this.Exists() && _playerId == playerId) PlayerName.Text = player.Name ?? "";
        }
        catch (Exception e)
        {
            Log.Error(e);
        }
    }
}
