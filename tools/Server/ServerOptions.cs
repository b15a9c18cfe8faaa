using System.Globalization;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;

namespace QVX.Tools;

/// <param name="Ip">The address at which players reach this machine.</param>
/// <param name="Folder">Where players and the city are stored.</param>
/// <param name="IsDebugged">Whether each command is logged to the console.</param>
/// <param name="ChecksRaces">Whether races are verified. If not, the server accepts the results that clients report.</param>
/// <param name="HasPublisher">Whether players can sign in to accounts of a small publisher.</param>
public sealed record ServerOptions(IPAddress Ip, int Port, string Folder, bool ChecksRaces = true, bool IsDebugged = false, bool HasPublisher = false)
{
    private const int DefaultPort = 5020;

    private const string Usage = """
        Server [--address IP] [--port NUMBER] [--data FOLDER] [--accounts] [--trust] [--debug]
          --address  of this machine in its network, so that others can play, too; without it only players on this machine
          --port     5020 unless given
          --data     where the players are kept
          --accounts lets players sign in with the publisher, or rather with a small one of this server, for trying it out.
                     "Sign in" on the title page opens its page in the browser, which asks for a name and an e-mail address
                     and leads back into the game. The player's cars go with the account, and new ones are numbered tokens.
                     It asks for no password, so it is only for players on this machine: not together with --address
          --trust    believe what players' games say of races that run on them; else they are driven again here
          --debug    tell of every command

        Server --records
          lists the names of all records, for programs that speak with this server
        """;

    /// <summary>Anybody who can reach the server can sign in. In a network, it therefore only answers under a secret path, which is printed once.</summary>
    public Uri Address { get; } = new($"http://{Ip}:{Port}/{(IPAddress.IsLoopback(Ip) ? "" : RandomNumberGenerator.GetHexString(32, lowercase: true) + "/")}");

    public static ServerOptions? Read(string[] arguments, out string mistake)
    {
        var (ip, port, folder) = (IPAddress.Loopback, DefaultPort,
            Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "quarter-to-midnight-server"));
        mistake = Usage;
        var switches = new HashSet<string>();
        for (var i = 0; i < arguments.Length; i += 2)
        {
            if (arguments[i] is "--accounts" or "--trust" or "--debug")
            {
                switches.Add(arguments[i--]); // an option without a value
                continue;
            }
            var value = i + 1 < arguments.Length ? arguments[i + 1] : "";
            if (arguments[i] == "--address" && FindAddress(value) is { } address) ip = address;
            else if (arguments[i] == "--port" && ushort.TryParse(value, NumberStyles.None, CultureInfo.InvariantCulture, out var number) && number > 0) port = number;
            else if (arguments[i] == "--data" && value.Length > 0) folder = Path.GetFullPath(value);
            else return null;
        }
        if (switches.Contains("--accounts") && !IPAddress.IsLoopback(ip)) return null;
        mistake = "";
        return new ServerOptions(ip, port, folder, !switches.Contains("--trust"), switches.Contains("--debug"), switches.Contains("--accounts"));
    }

    /// <summary>Returns an address that players can connect to, which excludes "any".</summary>
    private static IPAddress? FindAddress(string text) =>
        IPAddress.TryParse(text, out var ip) && ip.AddressFamily == AddressFamily.InterNetwork && !ip.Equals(IPAddress.Any) ? ip : null;
}
