using QVX.BackEnd;
using QVX.Cloud.Shared.Data;

namespace QVX.Tests.Session;

/// <summary>A publisher with a single account, for which the code is "good".</summary>
internal sealed class TestPublisher : IPublisher
{
    /// <summary>Setting another account deletes the previous one.</summary>
    public OrvaneAccount Account { get; set; } = new("", "nova");

    public int MailsSent { get; private set; }

    public (OrvaneAccount Account, OrvanePlayerState State) Fetch(OrvaneAccount account) =>
        account == Account ? (account, new() { Name = "Nova" }) : (OrvaneAccount.Empty, new() { IsDummy = true });

    public (OrvaneAccount Account, OrvanePlayerState State)? SignIn(string authCode, string codeVerifier) => authCode == "good" ? (Account, new() { Name = "Nova" }) : null;
    public int Issue(OrvaneAccount owner, string externalId) => 1;

    public string Verify(OrvaneAccount account, string email)
    {
        MailsSent++;
        return "";
    }
}
