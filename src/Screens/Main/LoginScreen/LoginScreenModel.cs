namespace QVX.UI;

public sealed class LoginScreenModel
{
    public enum Section
    {
        Start = 0,

        /// <summary>The choice between an account and a guest.</summary>
        Login = 1,
    }

    public Section CurrentSection { get; set; }

    /// <summary>The account at the publisher is verified.</summary>
    public bool IsLogged { get; set; }
    public string? OrvaneName { get; set; }
    public string Version { get; set; } = "";

    /// <summary>The browser has signed in; what the account holds is still to come.</summary>
    public bool AwaitStatus { get; set; }

    /// <summary>The terms of use are still to be accepted.</summary>
    public bool ToS { get; set; }

    /// <summary>Place in <see cref="PvpServers"/>; -1 for a region that is no longer there.</summary>
    public int CurrentPvpServer { get; set; }
    public List<string> PvpServers { get; } = [];
}
