using QVX.SerializationData.Balance.Ref;
using Vantra;
using Vantra.Ui;

namespace Balance.Assets;

/// <summary>
/// Loads assets that configuration records refer to. An empty or broken reference gives null. An asset of another type than the
/// code expects is an error in the records, and throws.
/// </summary>
public static class VantraAssetRefExtensions
{
    /// <summary>Returns the required type; null accepts any.</summary>
    public static Type? AssetType(this BaseVantraAssetRef? reference) => reference is SpriteRef ? typeof(Sprite) : null;

    public static object? Load(this BaseVantraAssetRef? reference) => BalanceAssetManager.DoLoad(reference?.Path, reference.AssetType());
    public static Task<object?> LoadAsync(this BaseVantraAssetRef? reference) => BalanceAssetManager.DoLoadAsync(reference?.Path, reference.AssetType());

    /// <exception cref="InvalidCastException">The asset has another type.</exception>
    public static T? Load<T>(this BaseVantraAssetRef? reference) where T : class => As<T>(reference, reference.Load());

    /// <inheritdoc cref="Load{T}"/>
    public static async Task<T?> LoadAsync<T>(this BaseVantraAssetRef? reference) where T : class => As<T>(reference, await reference.LoadAsync());

    public static Sprite? LoadSprite(this SpriteRef? reference) => reference.Load<Sprite>();
    public static Task<Sprite?> LoadAsync(this SpriteRef? reference) => reference.LoadAsync<Sprite>();

    /// <summary>Logs every problem and returns null, for callers that can continue without the asset.</summary>
    public static T? SafeLoad<T>(this BaseVantraAssetRef? reference) where T : class
    {
        if (reference is null) Log.Error($"Cannot load VantraAssetRef for ({typeof(T).Name}). VantraAssetRef is null.");
        else if (!reference.HasValue) Log.Error($"Cannot load {reference.GetType().Name} for ({typeof(T).Name}). Ref is empty.");
        try
        {
            return reference.Load<T>();
        }
        catch (InvalidCastException e)
        {
            Log.Error(e);
            return null;
        }
    }

    /// <inheritdoc cref="SafeLoad{T}"/>
    public static Sprite? SafeLoad(this SpriteRef? reference) => reference.SafeLoad<Sprite>();

    private static T? As<T>(BaseVantraAssetRef? reference, object? asset) where T : class => asset switch
    {
        null => null,
        T found => found,
        SceneObject template when template.Get<T>() is { } part => part,
        _ => throw new InvalidCastException($"Cannot load {reference!.GetType().Name} ({reference.Path}) for ({typeof(T).Name}). Incorrect type."),
    };
}
