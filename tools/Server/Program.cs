using System.Net;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using QVX.Files;
using QVX.Serialization;
using QVX.Tools;

// Runs the back end on its own, so that several players can meet on one machine or in one network.
if (args is ["--records"])
{
    foreach (var name in RecordTypes.FullNames.Order(StringComparer.Ordinal)) Console.WriteLine(name);
    return 0;
}
if (args is ["--help"])
{
    Console.WriteLine(ServerOptions.Usage);
    return 0;
}
if (ServerOptions.Read(args, out var mistake) is not { } options)
{
    Console.Error.WriteLine(mistake);
    return 2;
}

Log.IsDebugEnabled = options.IsDebugged;
Log.InstallPrinter(new ConsoleLogPrinter(isQuiet: !options.IsDebugged));
using var stop = new ManualResetEventSlim();
Console.CancelKeyPress += (_, key) =>
{
    key.Cancel = true;
    stop.Set();
};
using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, signal =>
{
    signal.Cancel = true;
    stop.Set();
});
var folder = new DataFolder(options.Folder);
folder.MakeWritable();
using var data = DataLock.TryAcquire(folder);
if (data is null)
{
    Console.Error.WriteLine($"The folder {options.Folder} is used by another server; choose another with --data.");
    return 1;
}
using var server = Open(options);
if (server is null) return 1;
Console.WriteLine($"""
    The server is running. Each player starts the game with:
        LOCAL_SERVER_URL={options.Address} ./play --profile NAME
    Press Ctrl+C to stop the server.
    """);
stop.Wait();
return 0;

static CityServer? Open(ServerOptions options)
{
    try
    {
        return CityServer.Open(options);
    }
    catch (Exception e) when (e is HttpListenerException or SocketException)
    {
        Console.Error.WriteLine($"Cannot listen on port {options.Port} of {options.Ip}: {e.Message}. Choose another port with --port.");
        return null;
    }
}
