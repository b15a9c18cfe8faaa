/*
 * Loads assets straight from the references in configuration records, by handing their path to
 * BalanceAssetManager. A null reference becomes a null path, which yields null and not an
 * exception. SafeLoad logs such a gap first and then takes the same way; the sprite overloads only
 * fix the type.
 */
using QVX.Cloud.Shared.Logger;
using QVX.SerializationData.Balance.Ref;
using Vantra.Ui;

namespace Balance.Assets;

/// <summary>What a reference in a configuration record stands for.</summary>
public static class VantraAssetRefExtensions
{
    public static T? Load<T>(this BaseVantraAssetRef? reference) where T : class => BalanceAssetManager.Load<T>(reference?.Path);
    public static Task<T?> LoadAsync<T>(this BaseVantraAssetRef? reference) where T : class => BalanceAssetManager.LoadAsync<T>(reference?.Path);

    public static Sprite? LoadSprite(this SpriteRef? reference) => reference.Load<Sprite>();
    public static Task<Sprite?> LoadAsync(this SpriteRef? reference) => reference.LoadAsync<Sprite>();

    /// <summary>For places that need the asset: an empty reference is reported.</summary>
    public static T? SafeLoad<T>(this BaseVantraAssetRef? reference) where T : class
    {
        // Both cases are logged, not thrown, and the load below still runs, so callers must expect
        // null.
        if (reference is null) Log.Error($"Cannot load VantraAssetRef for ({typeof(T).Name}). VantraAssetRef is null.");
        else if (!reference.HasValue) Log.Error($"Cannot load {reference.GetType().Name} for ({typeof(T).Name}). Ref is empty.");
        return reference.Load<T>();
    }

    /// <inheritdoc cref="SafeLoad{T}"/>
    public static Sprite? SafeLoad(this SpriteRef? reference) => reference.SafeLoad<Sprite>();
}
