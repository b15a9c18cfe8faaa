using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Fills images with pictures that may lie far away.</summary>
public static class RemoteTextureExtensions
{
    /// <summary>
    /// A picture from the web, or by an address without a scheme one that came with the game. One that does not come leaves
    /// the image as it was.
    /// </summary>
    /// <param name="loader">Shown instead of the image until then.</param>
    public static async Task LoadFromRemote(this RawImage image, string imageUrl, SceneObject? loader = null)
    {
        loader.SetActiveSafety(true);
        image.Object.SetActive(false);
        if (string.IsNullOrEmpty(imageUrl))
        {
            await image.LoadFromAssetRef(null, leaveDefault: true); // what is still on its way must not come
            return;
        }
        await ImageExtensions.Fill(image, imageUrl, () => LoadFromAnywhere(imageUrl, image.Lifetime), leaveDefault: true);
        if (!image.Exists() || !ImageExtensions.IsLastAskedFor(image, imageUrl)) return; // something newer is coming
        loader.SetActiveSafety(false);
        image.Object.SetActive(true);
    }

    private static async Task<object?> LoadFromAnywhere(string address, CancellationToken ended) =>
        address.Contains("://") ? await WebPictures.Load(address, ended) : await Assets.LoadAsync(address, typeof(object));
}
