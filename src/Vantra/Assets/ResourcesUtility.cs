namespace Vantra;

/// <summary>Access to <see cref="Assets"/> and scenes for callers that cannot wait for a later frame: everything is loaded at once.</summary>
public static class ResourcesUtility
{
    public static T? LoadAsset<T>(string name) where T : class => Assets.Load<T>(name);

    /// <returns>A component of the template itself, not of a copy.</returns>
    public static T? LoadTemplate<T>(string name) where T : Component => AddressableExists(name) ? Assets.Load<T>(name) : null;

    public static string? ReadTextFromAssets(string fileName) => Assets.Load<string>(Path.ChangeExtension(fileName, null));
    public static T? ReadJsonFromAssets<T>(string fileName) where T : class => ReadJsonFromResources<T>(Path.ChangeExtension(fileName, null));
    public static T? ReadJsonFromResources<T>(string fileName) where T : class => Assets.Load<T>(fileName);

    public static bool AddressableExists(string name) => Assets.Exists(name);
    public static bool HasScene(string name) => Catalogue.Find(name) is { IsScene: true };

    /// <summary>Returns the last part of a scene's address.</summary>
    public static string GetSceneNameFromPath(string fullPath) => fullPath[(fullPath.LastIndexOf('/') + 1)..];
}
