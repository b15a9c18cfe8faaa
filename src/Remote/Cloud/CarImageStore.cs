using System.Net.Http.Headers;
using QVX.NftCars;

namespace QVX.Cloud.Shared.Remote.Cloud;

/// <summary>Uploads and deletes pictures of cars in the cloud's storage. The access token is short-lived, so it is fetched for each request.</summary>
public sealed class CarImageStore(IMethodExecutor server, HttpMessageInvoker http)
{
    public Task UploadImage(string fileName, byte[] image)
    {
        var content = new ByteArrayContent(image);
        content.Headers.ContentType = new MediaTypeHeaderValue("image/png");
        return Send(new(HttpMethod.Post, CarData.GetUploadImageUrl(fileName)) { Content = content });
    }

    public Task DeleteImage(string fileName) => Send(new(HttpMethod.Delete, CarData.GetDeleteImageUrl(fileName)));

    private async Task Send(HttpRequestMessage request)
    {
        using (request)
        {
            request.Headers.Authorization = new AuthenticationHeaderValue("Bearer", await GetAccessToken());
            using var answer = await http.SendAsync(request, CancellationToken.None);
            answer.EnsureSuccessStatusCode();
        }
    }

    private async Task<string> GetAccessToken() => (await server.GetGcpAccessToken()).GcpAccessToken is { Length: > 0 } token
        ? token
        : throw new RemoteException("The back end returned no access token for the image store.");
}
