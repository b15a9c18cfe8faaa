using System.Net;
using QVX.Tests;
using SkiaSharp;

namespace Vantra.Tests;

public sealed class WebPicturesTests : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly HttpListener _server = new();
    private readonly string _address = $"http://127.0.0.1:{FreePort.Find()}/";

    public WebPicturesTests()
    {
        _server.Prefixes.Add(_address);
        _server.Start();
        Task.Run(Serve);
    }

    public void Dispose()
    {
        _server.Close();
        _loop.Dispose();
    }

    [Theory]
    [InlineData("picture", true)]
    [InlineData("wide", false)] // a small file with too large a picture
    [InlineData("text", false)]
    [InlineData("missing", false)]
    public void OnlyPicturesOfAReasonableSizeAreLoaded(string path, bool arrives)
    {
        var load = WebPictures.Load(_address + path);
        Assert.True(SpinWait.SpinUntil(() => { _loop.Step(.001); return load.IsCompleted; }, 120_000)); // accessing the result earlier would block forever

        Assert.Equal(arrives, load.Result.Exists());
    }

    [Fact]
    public void LocalFilesAreNotWebPictures()
    {
        var load = WebPictures.Load("file:///etc/hostname");
        Assert.Null(load.Result);
    }

    private async Task Serve()
    {
        while (_server.IsListening)
        {
            HttpListenerContext context;
            try { context = await _server.GetContextAsync(); }
            catch (Exception) when (!_server.IsListening) { return; }
            var body = context.Request.Url!.AbsolutePath switch
            {
                "/picture" => Png(3, 2),
                "/wide" => Png(20000, 1),
                "/text" => "<html>"u8.ToArray(),
                _ => null,
            };
            if (body is null) context.Response.StatusCode = 404;
            else context.Response.OutputStream.Write(body);
            context.Response.Close();
        }
    }

    private static byte[] Png(int width, int height)
    {
        using var bitmap = new SKBitmap(width, height);
        return bitmap.Encode(SKEncodedImageFormat.Png, 100).ToArray();
    }
}
