using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A country's flag. Always hidden, since countries are shown by name.</summary>
public sealed class UICountryIcon : UiComponent
{
    public Image Icon { get; } = new();

    public SceneObject Build(RectTransform place) => new("country") { place, this, new SceneObject("flag") { Icon } };

    public void Repaint(string? countryCode) => Icon.Object.SetActive(false);
}

/// <summary>Another player's avatar and name, sized by the height of its place.</summary>
public sealed class UIUserInfo : UiComponent
{
    private readonly PlayerAvatar _playerAvatar = new();
    private readonly UICountryIcon _country = new();

    public Label PlayerName { get; } = new() { Role = Style.RowTitle, HasMarkup = false, Fit = TextFit.Shrink };

    public SceneObject Build(RectTransform place)
    {
        var size = place.SizeDelta.Y;
        return new("player")
        {
            place, this,
            new SceneObject("portrait") { Place.At(0, 0, size, size), _playerAvatar },
            new SceneObject("name") { Place.Fill(left: size + 20), PlayerName },
            _country.Build(Place.At(0, 0, size, size, Align.TopRight)),
        };
    }

    /// <param name="id">Determines the avatar's colours; null uses the name.</param>
    public void Repaint(string playerName, string? countryCode, string? id = null)
    {
        PlayerName.Text = playerName;
        _playerAvatar.Set(id ?? playerName, playerName);
        _country.Repaint(countryCode);
    }
}
