using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Orvane;
using Vantra;

namespace QVX;

/// <summary>Handles links that open the game, such as the one with which the browser returns after a sign-in with the publisher.</summary>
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

    /// <summary>Raised with the code that signs in to the account. It is a secret.</summary>
    public static event Action<string>? OnIdentityAuthCode
    {
        add => GameLoop.Current.Part<Listeners>().OfAuthCode += value;
        remove => GameLoop.Current.Part<Listeners>().OfAuthCode -= value;
    }

    /// <summary>
    /// The challenge of the sign-in page that this game has opened last. All games on the machine receive a link, which may name the challenge
    /// of its page.
    /// </summary>
    public static string? Challenge
    {
        get => GameLoop.Current.Part<Listeners>().Challenge;
        set => GameLoop.Current.Part<Listeners>().Challenge = value;
    }

    private sealed class Listeners
    {
        public Action<string>? OfAuthCode;
        public string? Challenge;
    }

    /// <summary>Handles a link. Anyone can create one, so nothing in it is trusted, and its code is not logged.</summary>
    public void OnDeepLinkActivated(string link)
    {
        var parser = new UrlParser(link);
        Log.Info($"Activate deep link: [{parser.Url}]");
        Services.WebView.CloseView();
        if (parser["challenge"] is { Length: > 0 } challenge && challenge != Challenge) return; // another game waits for it
        if (OrvaneIdentityAuth.CheckOAuthRedirectUrl(parser.Url) && parser["userState"] == AuthenticatedState)
            GameLoop.Current.Part<Listeners>().OfAuthCode.TryInvoke(parser["code"]);
    }
}

public static partial class Services
{
    public static DeepLinkData DeepLink => Get<DeepLinkData>();
}
