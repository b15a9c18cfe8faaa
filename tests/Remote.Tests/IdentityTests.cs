using QVX.Serialization;
using YK.Auth.Core;

namespace QVX.Tests;

public sealed class IdentityTests
{
    private static readonly UserIdentifier Google = new() { ProviderType = AuthProviderType.Google, Identifier = "g", AuthData = "proof" };

    [Fact]
    public void AUsersPlatformsSurviveSerialization()
    {
        var user = new LocalUserId("internal");
        user.AddPlatform(Google);
        user.AddPlatform(Google with { Identifier = "second" });

        var read = Serializer.DeserializeFromJson<LocalUserId>(Serializer.SerializeToJson(user))!;

        Assert.Equal(("internal", "g", 2), (read.ID, read.GetPlatformId(AuthProviderType.Google), read.PlatformUsers.Count));
        Assert.Equal("Can't find id of platform Apple", Assert.Throws<KeyNotFoundException>(() => read.GetPlatformId(AuthProviderType.Apple)).Message);
    }

    [Fact]
    public void TheProofIsNotPartOfTheIdentity()
    {
        var unproven = Google with { AuthData = "" };

        Assert.Equal((Google, Google.GetHashCode()), (unproven, unproven.GetHashCode()));
        Assert.NotEqual(Google, Google with { ProviderType = AuthProviderType.GooglePlayGames });
        Assert.Equal("Identifier: g, Type: Google", Google.ToString());
        Assert.True((Google with { Identifier = "" }).IsEmpty);
    }
}
