namespace QVX.UI;

/// <summary>The state of an upgrade, which decides what the player can do about it.</summary>
public enum UpgradePanelState
{
    /// <summary>It can be installed if the player can pay.</summary>
    Ready,

    /// <summary>The workshop has not answered the order yet.</summary>
    Starting,
    Installing,

    /// <summary>Another upgrade is being installed in this car.</summary>
    OtherInstalling,

    /// <summary>It is above the workshop's maximum level.</summary>
    OverLimit,
    NoFreeBay,
    AllInstalled,
}
