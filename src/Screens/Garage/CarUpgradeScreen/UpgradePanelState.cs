namespace QVX.UI;

/// <summary>What the player can do about an upgrade now.</summary>
public enum UpgradePanelState
{
    /// <summary>Have it put in, if he can pay.</summary>
    Ready,

    /// <summary>Wait for the answer of the workshop.</summary>
    Starting,
    Installing,

    /// <summary>Another part is going into this car.</summary>
    OtherInstalling,

    /// <summary>The workshop does not go that far.</summary>
    OverLimit,
    NoFreeBay,
    AllInstalled,
}
