using Vantra;

namespace QVX.UI;

/// <summary>A component on a tile that is notified of clicks, also while the tile is locked.</summary>
public interface ILockedTileClickHandler
{
    void OnClick(bool isLocked);
}

public static class UIClickHelper
{
    public static void NotifyTileClicked(SceneObject root, bool isLocked) => root.Get<ILockedTileClickHandler>()?.OnClick(isLocked);
}
