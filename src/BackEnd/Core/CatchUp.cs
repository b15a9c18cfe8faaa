namespace QVX.BackEnd;

/// <summary>What has become due since the player was here last, or was cut off when the back end stopped.</summary>
internal static class CatchUp
{
    public static void Run(PlayerRequest request)
    {
        request.Core.Duels.Mend(request);
        new SeasonEnd(request).RunIfDue();
        new Missions(request).RenewIfDue();
    }

    /// <summary>When the player starts the game: what a crash has cut off is mended before he looks.</summary>
    public static void Mend(PlayerRequest request)
    {
        new LimitedPurchases(request).CountMissing();
        request.Core.Clubs.TakeOpenFee(request);
        ClubWorkshop.FreeEnded(request);
        NewGame.SetCountry(request);
        new LocalRaces(request).GiveBackUnbegun();
        Cards.Update(request);
    }
}
