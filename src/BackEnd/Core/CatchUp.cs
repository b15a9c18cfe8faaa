namespace QVX.BackEnd;

/// <summary>What has become due since the player was here last, or was cut off when the back end stopped.</summary>
internal static class CatchUp
{
    public static void Run(PlayerRequest request)
    {
        new Missions(request).RenewIfDue();
    }
}
