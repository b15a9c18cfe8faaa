namespace QVX.UI;

/// <summary>Tells a widget that the player's data changed; begun in its OnEnable and ended in its OnDisable.</summary>
internal sealed class PlayerChanges(Action changed)
{
    private IPlayer? _player;

    public void Follow()
    {
        End();
        _player = Services.Player;
        _player.Changed += changed;
    }

    public void End()
    {
        if (_player is { } player) player.Changed -= changed;
        _player = null;
    }
}
