using QVX.Cloud.Shared;
using QVX.IAP;
using Util;
using Vantra;

namespace QVX;

// Loads everything that a start has to wait for.
public static class ServicesLoading
{
    private static readonly TimeSpan VersionTimeout = TimeSpan.FromSeconds(10);

    extension(Services)
    {
        /// <summary>Signs the player in and loads their data. Concurrent callers get the same task; a call after its end loads again.</summary>
        public static Task Load()
        {
            var progress = Services.Progress;
            return progress.Loading is null or { IsCompleted: true } ? progress.Loading = LoadAll() : progress.Loading;
        }

        /// <summary>False only if the back end requires a later version: if it cannot be asked, the player may play.</summary>
        public static async Task<bool> CheckMinimalVersion()
        {
            var environment = AppConfig.Environment;
            var answer = "";
            var url = $"https://{environment}.{CommonAppConfig.Domain(environment)}/minVersion?rnd={Uri.EscapeDataString(DateTime.Now.ToString("O"))}";
            try
            {
                using var client = new HttpClient { Timeout = VersionTimeout };
                answer = await client.GetStringAsync(url);
                return IsSatisfied(answer, AppConfig.Version);
            }
            catch (Exception e)
            {
                Log.Error($"Error while checking min version. Url: {url}\nResponse: {answer}\nException:{e}");
                return true;
            }
        }

        public static void InitAsyncServices() => AnalyticsSettings.Load().Begin(Services.Analytics, AppConfig.Environment);

        /// <exception cref="FormatException">The answer is no version.</exception>
        internal static bool IsSatisfied(string answer, string version) =>
            string.IsNullOrWhiteSpace(answer) || Version.Parse(answer.Trim()) <= Version.Parse(version);
    }

    private static async Task LoadAll()
    {
        if (!AppEnvironment.IsLocal(AppConfig.Environment))
        {
            if (!(Services.IsSatisfiedMinVersion = await CheckMinimalVersion())) return;
            if (!Services.Progress.WatchesNetwork) Services.Updater.Add(new InternetReachabilityMonitor());
            Services.Progress.WatchesNetwork = true;
        }
        await Services.Server.AutoInitContext();
        await Services.Server.AuthUser.WaitAuthorization();
        if (!(Services.IsSatisfiedMinVersion = Services.User.IsSatisfiedMinVersion)) return;
        await Services.WebView.Initialize();
        Services.Server.InitPurchases();
        Services.InitAsyncServices();
        RateUsService.Begin();
        Services.Initialization.TrySetResult(true);
        CarImageUploader.Current.TryUploadAllImages();
    }
}
