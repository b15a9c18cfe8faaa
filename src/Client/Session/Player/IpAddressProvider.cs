using System.Net;
using QVX.Cloud.Shared;

namespace QVX;

/// <summary>Requests the machine's public IP address from a web service. Remote back ends ask for it when a new player begins.</summary>
/// <param name="fetch">For tests; null asks the service.</param>
internal sealed class IpAddressProvider(Func<Task<string>>? fetch = null)
{
    public const string IpServiceUrl = "https://api.ipify.org";

    private const int MaxRetries = 3;

    private static readonly TimeSpan Timeout = TimeSpan.FromSeconds(5);

    /// <summary>Returns the address; empty when the service does not answer with one, and for a back end inside the game.</summary>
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
                // Retry.
            }
        }
    }

    private static async Task<string> Ask()
    {
        using var client = new HttpClient { Timeout = Timeout };
        return await client.GetStringAsync(IpServiceUrl);
    }
}
