using Vantra;

namespace QVX.UI;

/// <summary>Beside a tile: wants to know of clicks, also of those on a locked one.</summary>
public interface ILockedTileClickHandler
{
    void OnClick(bool isLocked);
}

public static class UIClickHelper
{
    public static void NotifyTileClicked(SceneObject root, bool isLocked) => root.Get<ILockedTileClickHandler>()?.OnClick(isLocked);
}
