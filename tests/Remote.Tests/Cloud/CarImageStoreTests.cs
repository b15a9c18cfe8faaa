using QVX.Cloud.Shared.Remote;
using QVX.Cloud.Shared.Remote.Cloud;
using Server.Remote.Calls;

namespace QVX.Tests.Cloud;

public sealed class CarImageStoreTests : HttpMessageHandler
{
    private readonly List<string> _requests = [];

    [Fact]
    public async Task EachRequestUsesANewKey()
    {
        var keys = 0;
        var store = Store(() => $"key {++keys}");
        await store.UploadImage("car-1 a.png", [1, 2, 3]);
        await store.DeleteImage("car-0.png");

        Assert.Equal(
        [
            "POST https://storage.googleapis.com/upload/storage/v1/b/quarter-to-midnight-assets/o?uploadType=media&name=car-1%20a.png Bearer key 1 image/png 3",
            "DELETE https://storage.googleapis.com/storage/v1/b/quarter-to-midnight-assets/o/car-0.png Bearer key 2  ",
        ], _requests);
    }

    [Fact]
    public async Task WithoutAKeyNothingIsSent()
    {
        await Assert.ThrowsAsync<RemoteException>(() => Store(() => "").UploadImage("car.png", [1]));
        Assert.Empty(_requests);
    }

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        _requests.Add($"{request.Method} {request.RequestUri!.AbsoluteUri} {request.Headers.Authorization} {request.Content?.Headers.ContentType} {request.Content?.Headers.ContentLength}");
        return new();
    }

    private CarImageStore Store(Func<string> key)
    {
        var functions = new TestFunctions(async _ => TestFunctions.Record(new GetGcpAccessTokenCallResult { GcpAccessToken = key() }));
        return new(new RemoteMethodExecutor(new RemoteMethodProvider(functions.Connect())), new HttpMessageInvoker(this));
    }
}
