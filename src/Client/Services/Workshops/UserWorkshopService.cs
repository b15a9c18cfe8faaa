using QVX;
using QVX.Cloud.Shared.Workshop;

namespace Q2X;

/// <summary>The player's own workshop, in the garage.</summary>
public sealed class UserWorkshopService : WorkshopService
{
    private readonly PlayerDataLoader _load;

    public UserWorkshopService()
    {
        _load = new(Read, () => CurrentWorkshop = null);
        Services.User.OnInitialized += () => _load.Request(PlayerId);
    }

    public override IReadOnlyCollection<NftWorkshopSlot> NftSlots
    {
        get
        {
            Log.Error("User workshop does not support NFT slots");
            return [];
        }
    }

    public override string AdditiveSceneName => "Garage";
    public override int MaxUpgradeLevel => Services.Balance.PersonalWorkshop.UpgradeSlotMaxUpgrade;
    public override WorkshopType WorkshopType => WorkshopType.UserWorkshop;

    public override Task AwaitInit() => _load.AwaitInit();

    public override Task<NftWorkshopInstallResult> InstallNftWorkshop(string inventoryItemId, string itemId)
    {
        Log.Error("Installing nfts in user workshop is not supported");
        return Task.FromResult(NftWorkshopInstallResult.Error);
    }

    public override Task<NftWorkshopEraseResult> EraseNftWorkshop(string inventoryItemId, string itemId)
    {
        Log.Error("Erasing nfts in user workshop is not supported");
        return Task.FromResult(NftWorkshopEraseResult.Error);
    }

    private protected override void RequestReload() => _load.Request(PlayerId);

    private async Task<Action> Read(string playerId)
    {
        var answer = await Services.Server.MethodExecutor.FetchUserWorkshop(playerId);
        return () => CurrentWorkshop = answer.Workshop;
    }
}
