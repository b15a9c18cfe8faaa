using SkiaSharp;

namespace Vantra;

/// <summary>Loads pictures from the web. They are untrusted, so their address, size and content are checked.</summary>
public static class WebPictures
{
    private const int LargestFile = 16 << 20;
    private const int LongestSide = 4096;

    private static readonly HttpClient Client = new() { Timeout = TimeSpan.FromSeconds(30), MaxResponseContentBufferSize = LargestFile };

    /// <summary>Returns null, and logs the reason, when the picture cannot be loaded.</summary>
    public static async Task<Texture2D?> Load(string address, CancellationToken token = default)
    {
        try
        {
            if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || !(uri.Scheme == Uri.UriSchemeHttps || uri.Scheme == Uri.UriSchemeHttp))
                throw new InvalidDataException("it is not a web address");
            var file = await Client.GetByteArrayAsync(uri, token);
            using var codec = SKCodec.Create(new MemoryStream(file));
            if (codec is null) throw new InvalidDataException("the file is not a picture");
            // A small file may decompress to more than the memory holds.
            if (codec.Info.Width > LongestSide || codec.Info.Height > LongestSide) throw new InvalidDataException("the picture is too large");
            return await Texture2D.DecodeAsync(file) ?? throw new InvalidDataException("the file is damaged");
        }
        catch (Exception e) when (e is HttpRequestException or InvalidDataException || (e is TaskCanceledException && !token.IsCancellationRequested))
        {
            Log.Warning($"The picture {address} cannot be loaded: {e.Message}");
            return null;
        }
    }
}
