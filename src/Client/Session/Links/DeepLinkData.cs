using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Orvane;
using Vantra;

namespace QVX;

/// <summary>Links that open the game. One brings back the player who has signed in with the publisher in his browser.</summary>
public sealed class DeepLinkData
{
    public const string AuthenticatedState = "Authenticated";

    /// <summary>What the game's links begin with, up to the colon.</summary>
    public static readonly string Scheme = new Uri(OrvaneIdentityAuth.OAuthRedirectUrl).Scheme;

    /// <param name="launchLink">What the game was opened with; empty for a usual start.</param>
    public DeepLinkData(string launchLink = "")
    {
        Log.Debug("Deep link initialization...");
        Window.LinkOpened += OnDeepLinkActivated;
        if (launchLink.Length > 0) OnDeepLinkActivated(launchLink);
        else Log.Debug("Haven't deep link.");
    }

    /// <summary>With the code that signs in to the account: a secret.</summary>
    public static event Action<string>? OnIdentityAuthCode
    {
        add => GameLoop.Current.Part<Listeners>().OfAuthCode += value;
        remove => GameLoop.Current.Part<Listeners>().OfAuthCode -= value;
    }

    private sealed class Listeners
    {
        public Action<string>? OfAuthCode;
    }

    /// <summary>Anybody can make such a link: nothing in it is to be trusted, and its code is not logged.</summary>
    public void OnDeepLinkActivated(string link)
    {
        var parser = new UrlParser(link);
        Log.Info($"Activate deep link: [{parser.Url}]");
        Services.WebView.CloseView();
        if (OrvaneIdentityAuth.CheckOAuthRedirectUrl(parser.Url) && parser["userState"] == AuthenticatedState)
            GameLoop.Current.Part<Listeners>().OfAuthCode.TryInvoke(parser["code"]);
    }
}

public static partial class Services
{
    public static DeepLinkData DeepLink => Get<DeepLinkData>();
}
