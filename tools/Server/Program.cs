using QVX.Cloud.Shared.Logger;
using QVX.Tools;

// The back end by itself, so that several players can meet on one machine, or in one network.
if (ServerOptions.Read(args, out var mistake) is not { } options)
{
    Console.Error.WriteLine(mistake);
    return 2;
}

Log.InstallPrinter(new ConsoleLogPrinter());
using var stop = new ManualResetEventSlim();
Console.CancelKeyPress += (_, key) =>
{
    key.Cancel = true;
    stop.Set();
};
using var server = CityServer.Open(options);
Console.WriteLine($"""
    The city is open. Each player begins with:
        LOCAL_SERVER_URL={options.Address} ./play --profile NAME
    Ctrl+C closes it.
    """);
stop.Wait();
return 0;
