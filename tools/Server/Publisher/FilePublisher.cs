using System.Text;
using Newtonsoft.Json;
using QVX.BackEnd;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Data;
using QVX.Files;

namespace QVX.Tools;

/// <summary>
/// A minimal publisher for development, which keeps its accounts in a file. There are no passwords: whoever enters an e-mail address
/// can use its account, so it must only be reachable from this machine.
/// </summary>
public sealed class FilePublisher : IPublisher
{
    private const string FileName = "accounts.json";
    private const int MaxCodes = 1000;

    private static readonly TimeSpan CodeLife = TimeSpan.FromMinutes(2);

    private readonly Lock _lock = new();
    private readonly Dictionary<string, PendingSignIn> _codes = [];
    private readonly DataFolder _folder;
    private readonly TimeProvider _time;
    private readonly StoredData _data;

    public FilePublisher(DataFolder folder, TimeProvider time)
    {
        (_folder, _time) = (folder, time);
        _data = Read();
    }

    /// <summary>Called when a player has signed in on the page.</summary>
    /// <param name="challenge">The hash of the back end's secret. Without that secret, the code is useless.</param>
    /// <returns>A code that works once, for a short time; null when too many are in use.</returns>
    public string? CreateCode(string name, string email, string challenge)
    {
        lock (_lock)
        {
            var now = _time.GetUtcNow();
            foreach (var (old, signIn) in _codes)
                if (signIn.Ends <= now) _codes.Remove(old);
            if (_codes.Count >= MaxCodes) return null;
            var code = CryptographyUtils.GenerateRandomDataBase64Url(32);
            _codes[code] = new(name, email, challenge, now + CodeLife);
            return code;
        }
    }

    public (OrvaneAccount Account, OrvanePlayerState State)? SignIn(string authCode, string codeVerifier)
    {
        lock (_lock)
        {
            if (!_codes.TryGetValue(authCode, out var signIn) || signIn.Ends <= _time.GetUtcNow()) return null;
            // All games on the machine receive the link. One that waits for another player's sign-in must not use up this code.
            if (signIn.Challenge != CryptographyUtils.GenerateCodeSha256(codeVerifier)) return null;
            _codes.Remove(authCode);
            var account = new StoredAccount(_data.Accounts.Find(known => known.Email == signIn.Email)?.Id ?? Guid.NewGuid().ToString(), signIn.Name, signIn.Email);
            if (!_data.Accounts.Contains(account))
            {
                _data.Accounts.RemoveAll(known => known.Id == account.Id); // the name has changed
                _data.Accounts.Add(account);
                Save();
            }
            return Show(account);
        }
    }

    public (OrvaneAccount Account, OrvanePlayerState State) Fetch(OrvaneAccount account)
    {
        lock (_lock) return _data.Accounts.Find(known => known.Id == account.VerifiedId) is { } found ? Show(found) : (OrvaneAccount.Empty, new() { IsDummy = true });
    }

    public string Verify(OrvaneAccount account, string email) => "This publisher cannot send e-mails. Sign in on the title page.";

    public int Issue(OrvaneAccount owner, string externalId)
    {
        lock (_lock)
        {
            var number = _data.Issued[externalId] = _data.Issued.GetValueOrDefault(externalId) + 1;
            Save();
            return number;
        }
    }

    private static (OrvaneAccount Account, OrvanePlayerState State) Show(StoredAccount account) =>
        (new("", account.Id), new() { Id = account.Id, Name = account.Name, Currencies = [] });

    private StoredData Read()
    {
        if (_folder.Read(FileName) is not { } file) return new();
        try
        {
            if (JsonConvert.DeserializeObject<StoredData>(Encoding.UTF8.GetString(file)) is { Accounts: not null, Issued: not null } data) return data;
        }
        catch (JsonException e)
        {
            Log.Error($"The publisher's accounts cannot be read; the file is renamed to {FileName}.damaged: {e.Message}");
        }
        AtomicFile.Replace(_folder.PathOf(FileName), _folder.PathOf(FileName + ".damaged"));
        return new();
    }

    private void Save() => _folder.Write(FileName, Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(_data, Formatting.Indented)));

    private sealed record PendingSignIn(string Name, string Email, string Challenge, DateTimeOffset Ends);

    private sealed record StoredAccount(string Id, string Name, string Email);

    private sealed class StoredData
    {
        public List<StoredAccount> Accounts { get; set; } = [];

        /// <summary>How many tokens were issued of each kind.</summary>
        public Dictionary<string, int> Issued { get; set; } = [];
    }
}
