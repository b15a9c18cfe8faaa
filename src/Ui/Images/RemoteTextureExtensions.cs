using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Loads pictures from the web into images.</summary>
public static class RemoteTextureExtensions
{
    /// <summary>
    /// Loads a picture from a URL or, if the address has no scheme, from the game's content. If that fails, the image does not
    /// change.
    /// </summary>
    /// <param name="loader">Shown instead of the image while it loads.</param>
    public static async Task LoadFromRemote(this RawImage image, string imageUrl, SceneObject? loader = null)
    {
        loader.SetActiveSafety(true);
        image.Object.SetActive(false);
        if (string.IsNullOrEmpty(imageUrl))
        {
            await image.LoadFromAssetRef(null, leaveDefault: true); // cancels a pending request
            return;
        }
        await ImageExtensions.Fill(image, imageUrl, () => LoadFromAnywhere(imageUrl, image.Lifetime), leaveDefault: true);
        if (!image.Exists() || !ImageExtensions.IsLatestRequest(image, imageUrl)) return; // a newer request is pending
        loader.SetActiveSafety(false);
        image.Object.SetActive(true);
    }

    private static async Task<object?> LoadFromAnywhere(string address, CancellationToken ended) =>
        address.Contains("://") ? await WebPictures.Load(address, ended) : await Assets.LoadAsync(address, typeof(object));
}
