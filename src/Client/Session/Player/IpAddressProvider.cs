using System.Net;
using QVX.Cloud.Shared;

namespace QVX;

/// <summary>Asks a public service under which address the player's machine is seen. A back end elsewhere wants to know it of new players.</summary>
/// <param name="fetch">For tests; null asks the service.</param>
internal sealed class IpAddressProvider(Func<Task<string>>? fetch = null)
{
    public const string IpServiceUrl = "https://api.ipify.org";

    private const int MaxRetries = 3;

    private static readonly TimeSpan Timeout = TimeSpan.FromSeconds(5);

    /// <summary>Empty when the service does not answer with an address, and for a back end inside the game.</summary>
    public async Task<string> GetIpAddress()
    {
        if (fetch is null && AppEnvironment.IsLocal(AppConfig.Environment)) return "";
        for (var retry = 0; ; retry++)
        {
            try
            {
                return IPAddress.Parse((await (fetch ?? Ask)()).Trim()).ToString();
            }
            catch (Exception e) when (retry == MaxRetries)
            {
                Log.Error($"Error while getting IP address: {e.Message}");
                return "";
            }
            catch (Exception)
            {
                // Once more.
            }
        }
    }

    private static async Task<string> Ask()
    {
        using var client = new HttpClient { Timeout = Timeout };
        return await client.GetStringAsync(IpServiceUrl);
    }
}
