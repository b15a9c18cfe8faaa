using QVX.Serialization;

namespace QVX.SerializationData.Balance.Ref;

/// <summary>Names an engine asset by its resource path.</summary>
[Record(RecordModule.Data)]
public abstract class BaseVantraAssetRef : IEquatable<BaseVantraAssetRef>, IComparable<BaseVantraAssetRef>
{
    public string? Path { get; set; }

    [System.Diagnostics.CodeAnalysis.MemberNotNullWhen(true, nameof(Path))]
    public bool HasValue => !string.IsNullOrEmpty(Path);

    /// <summary>Also compares the types, which the operators and the typed overload do not.</summary>
    public override bool Equals(object? obj) => obj is BaseVantraAssetRef other && other.GetType() == GetType() && Equals(other);

    public bool Equals(BaseVantraAssetRef? other) => other is not null && Path == other.Path;

    public override int GetHashCode() => unchecked((Path?.GetHashCode() ?? 0) * 397);

    public int CompareTo(BaseVantraAssetRef? other) => string.CompareOrdinal(Path, other?.Path);

    public override string ToString() => $"Path: '{Path}'";

    public static bool operator ==(BaseVantraAssetRef? left, BaseVantraAssetRef? right) => left is null ? right is null : left.Equals(right);
    public static bool operator !=(BaseVantraAssetRef? left, BaseVantraAssetRef? right) => !(left == right);
}

/// <summary>Names an asset of any type.</summary>
public sealed class AssetRef : BaseVantraAssetRef
{
    public static readonly AssetRef None = new();

    public static AssetRef Parse(string path) => new() { Path = path };
}

/// <summary>Names a picture for the interface.</summary>
public sealed class SpriteRef : BaseVantraAssetRef
{
    public static readonly SpriteRef None = new();

    public static SpriteRef Parse(string path) => new() { Path = path };
}

/// <summary>A record that can list the references it uses, empty ones included.</summary>
public interface IVantraAssetRefCollection<out T> where T : BaseVantraAssetRef
{
    IEnumerable<T> GetRefs();
}

public interface IAssetRefCollection : IVantraAssetRefCollection<AssetRef>;

public interface ISpriteRefCollection : IVantraAssetRefCollection<SpriteRef>;
