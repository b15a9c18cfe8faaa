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

    public const string Usage = """
        Runs the back end for several players, on this machine or in its network.

        Server [--address IP] [--port NUMBER] [--data FOLDER] [--accounts] [--trust] [--debug]
          --address  the IPv4 address of this machine in its network. Without it, only players on this machine can connect
          --port     the port to listen on, 5020 by default
          --data     the folder where the players are saved; "quarter-to-midnight-server" in this user's application data by default
          --accounts adds a simple publisher for testing: "Sign in" on the title page opens a page in the browser that asks for a name
                     and an e-mail address, and returns to the game. The player's cars are tied to the account, and new ones are
                     numbered tokens. It asks for no password, so it cannot be combined with --address
          --trust    accepts the results of races on players' devices. Without it, the server replays each race to verify it
          --debug    logs every command

        Server --records
          lists the names of all record types, for programs that communicate with this server
        """;

    /// <summary>Anybody who can reach the server can sign in. In a network, it therefore only answers under a secret path, which is printed once.</summary>
    public Uri Address { get; } = new($"http://{Ip}:{Port}/{(IPAddress.IsLoopback(Ip) ? "" : RandomNumberGenerator.GetHexString(32, lowercase: true) + "/")}");

    public static ServerOptions? Read(string[] arguments, out string mistake)
    {
        var (ip, port, folder) = (IPAddress.Loopback, DefaultPort,
            Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "quarter-to-midnight-server"));
        mistake = "";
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
            else
            {
                mistake = $"Invalid argument: {string.Join(' ', arguments.Skip(i).Take(2))}\n\n{Usage}";
                return null;
            }
        }
        if (switches.Contains("--accounts") && !IPAddress.IsLoopback(ip))
        {
            mistake = $"--accounts cannot be combined with --address, since the sign-in page asks for no password.\n\n{Usage}";
            return null;
        }
        return new ServerOptions(ip, port, folder, !switches.Contains("--trust"), switches.Contains("--debug"), switches.Contains("--accounts"));
    }

    /// <summary>Returns an address that players can connect to, which excludes "any".</summary>
    private static IPAddress? FindAddress(string text) =>
        IPAddress.TryParse(text, out var ip) && ip.AddressFamily == AddressFamily.InterNetwork && !ip.Equals(IPAddress.Any) ? ip : null;
}
