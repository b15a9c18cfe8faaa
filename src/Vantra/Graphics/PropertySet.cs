using System.Numerics;

namespace Vantra;

/// <summary>
/// Values for shaders by property id: those of a material, of one renderer, or of all shaders
/// (<see cref="Graphics.Globals"/>).
/// </summary>
public class PropertySet
{
    private PropertyValue?[] _values = [];

    /// <summary>Grows with every change, except those by <see cref="SetSlowlyChanging"/>.</summary>
    internal int Version { get; private set; }

    public void Set(PropertyId id, float value) => Set(id, new Vector4(value, 0, 0, 0));
    public void Set(PropertyId id, int value) => Set(id, new Vector4(value, 0, 0, 0));
    public void Set(PropertyId id, Vector2 value) => Set(id, new Vector4(value, 0, 0));
    public void Set(PropertyId id, Vector3 value) => Set(id, new Vector4(value, 0));
    public void Set(PropertyId id, Color value) => Set(id, new Vector4(value.R, value.G, value.B, value.A));

    public void Set(PropertyId id, Vector4 value)
    {
        var entry = Entry(id);
        if (entry.Kind == PropertyKind.Vector && entry.Vector == value) return;
        entry.Kind = PropertyKind.Vector;
        entry.Vector = value;
        entry.Version++;
        if (!entry.IsSlow) Version++;
    }

    /// <summary>
    /// Sets a value that changes so slowly that a few pictures a second are enough. While nothing else moves, the
    /// window draws no more than those.
    /// </summary>
    public void SetSlowlyChanging(PropertyId id, float value)
    {
        Entry(id).IsSlow = true;
        Set(id, value);
    }

    public void Set(PropertyId id, in Matrix4x4 value)
    {
        unsafe
        {
            fixed (Matrix4x4* start = &value) SetNumbers(id, new ReadOnlySpan<float>(start, 16));
        }
    }

    public void Set(PropertyId id, ReadOnlySpan<float> values) => SetNumbers(id, values);

    public void Set(PropertyId id, ReadOnlySpan<Vector4> values) =>
        SetNumbers(id, System.Runtime.InteropServices.MemoryMarshal.Cast<Vector4, float>(values));

    /// <summary>Sets a texture. With null, the next set of properties applies, and without any texture the shader reads black.</summary>
    public void Set(PropertyId id, Texture? value)
    {
        var entry = Entry(id);
        if (entry.Kind == PropertyKind.Texture && entry.Texture == value) return;
        entry.Kind = PropertyKind.Texture;
        entry.Texture = value;
        Version++;
    }

    public float GetFloat(PropertyId id) => GetVector(id).X;
    public int GetInt(PropertyId id) => (int)GetVector(id).X;
    public Vector4 GetVector(PropertyId id) => Find(id) is { Kind: PropertyKind.Vector } value ? value.Vector : default;

    public Color GetColor(PropertyId id)
    {
        var v = GetVector(id);
        return new(v.X, v.Y, v.Z, v.W);
    }

    public Texture? GetTexture(PropertyId id) => Find(id) is { Kind: PropertyKind.Texture } value ? value.Texture : null;

    /// <summary>Returns the values of an array, or the sixteen of a matrix.</summary>
    public ReadOnlySpan<float> GetNumbers(PropertyId id) =>
        Find(id) is { Kind: PropertyKind.Numbers } value ? value.Numbers : default;

    /// <summary>Whether a value was set here.</summary>
    public bool Contains(PropertyId id) => Find(id) is { Kind: not PropertyKind.None };

    public void Remove(PropertyId id)
    {
        if (Find(id) is not { } value) return;
        value.Kind = PropertyKind.None;
        Version++;
    }

    public void Clear()
    {
        foreach (var value in _values)
            if (value is not null) value.Kind = PropertyKind.None;
        Version++;
    }

    /// <summary>Copies all values of another set; values that it lacks stay.</summary>
    public void CopyValues(PropertySet source)
    {
        for (var i = 0; i < source._values.Length; i++)
        {
            if (source._values[i] is not { Kind: not PropertyKind.None } from) continue;
            Entry(i).CopyFrom(from);
        }
        Version++;
    }

    public bool HasSameValues(PropertySet other)
    {
        for (var i = 0; i < Math.Max(_values.Length, other._values.Length); i++)
        {
            var (own, its) = (_values.ElementAtOrDefault(i), other._values.ElementAtOrDefault(i));
            if ((own?.Kind ?? PropertyKind.None) != (its?.Kind ?? PropertyKind.None) || own is not null && its is not null && !own.Equals(its)) return false;
        }
        return true;
    }

    /// <summary>Adds the current values to a hash. A value that was changed and changed back makes no difference.</summary>
    /// <returns>Whether one of them changes slowly.</returns>
    internal bool AddTo(ref PictureHash hash)
    {
        var isSlow = false;
        for (var i = 0; i < _values.Length; i++)
        {
            if (_values[i] is not { Kind: not PropertyKind.None } value) continue;
            if (value.IsSlow) isSlow = true;
            else value.AddTo(ref hash);
        }
        return isSlow;
    }

    internal PropertyValue? Find(PropertyId id) => id.Index < _values.Length ? _values[id.Index] : null;

    private void SetNumbers(PropertyId id, ReadOnlySpan<float> values)
    {
        var entry = Entry(id);
        if (entry.Kind == PropertyKind.Numbers && values.SequenceEqual(entry.Numbers)) return;
        entry.Kind = PropertyKind.Numbers;
        if (entry.Numbers.Length != values.Length) entry.Numbers = new float[values.Length];
        values.CopyTo(entry.Numbers);
        entry.Version++;
        Version++;
    }

    private PropertyValue Entry(PropertyId id) => Entry(id.Index);

    private PropertyValue Entry(int index)
    {
        if (index >= _values.Length) Array.Resize(ref _values, Math.Max(index + 1, 16));
        return _values[index] ??= new();
    }
}

internal enum PropertyKind : byte { None, Vector, Numbers, Texture }

/// <summary>One value, with a version by which a program knows whether it has uploaded it.</summary>
internal sealed class PropertyValue
{
    public PropertyKind Kind;
    public bool IsSlow;
    public int Version;
    public Vector4 Vector;
    public float[] Numbers = [];
    public Texture? Texture;

    /// <summary>Compares two values of the same kind.</summary>
    public bool Equals(PropertyValue other) => Kind switch
    {
        PropertyKind.Vector => Vector == other.Vector,
        PropertyKind.Numbers => Numbers.AsSpan().SequenceEqual(other.Numbers),
        PropertyKind.Texture => Texture == other.Texture,
        _ => true,
    };

    public void AddTo(ref PictureHash hash)
    {
        if (Kind == PropertyKind.Texture) hash.Add(Texture);
        else if (Kind == PropertyKind.Vector) hash.AddNumbers([Vector.X, Vector.Y, Vector.Z, Vector.W]);
        else hash.AddNumbers(Numbers);
    }

    public void CopyFrom(PropertyValue other)
    {
        Kind = other.Kind;
        Vector = other.Vector;
        Numbers = (float[])other.Numbers.Clone();
        Texture = other.Texture;
        Version++;
    }
}
