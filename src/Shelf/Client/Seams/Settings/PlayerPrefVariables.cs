using System.Globalization;
using Vantra;

namespace QVX;

/// <summary>Values stored in the player's preferences, each under its own key. A default is stored at once if there is no value yet.</summary>
public static class PlayerPrefVariables
{
    private static Preferences Preferences => AppData.Preferences;

    public class PrefVar(string key)
    {
        public PrefVar(string key, int value) : this(key) => Int = Preferences.GetInt(key, value);
        public PrefVar(string key, bool value) : this(key) => Bool = Preferences.Has(key) ? Bool : value;
        public PrefVar(string key, string value) : this(key) => String = Preferences.GetText(key, value);
        public PrefVar(string key, float value) : this(key) => Float = Preferences.GetFloat(key, value);

        public string Key => key;
        public int Int { get => Preferences.GetInt(Key); set => Save(() => Preferences.Set(Key, value)); }
        public bool Bool { get => Int > 0; set => Int = value ? 1 : 0; }
        public string String { get => Preferences.GetText(Key); set => Save(() => Preferences.Set(Key, value)); }
        public float Float { get => Preferences.GetFloat(Key); set => Save(() => Preferences.Set(Key, value)); }

        private static void Save(Action set)
        {
            set();
            Preferences.Flush();
        }
    }

    /// <summary>
    /// A date in UTC, stored as whole seconds in 32 bits. Dates before 1901 are restored as <see cref="DateTime.MinValue"/>, those
    /// after January 2038 as the last possible date.
    /// </summary>
    public sealed class PrefDateTime(string key, DateTime value) : PrefVar(key, ToSeconds(value))
    {
        public DateTime DateTime
        {
            get => Preferences.Has(Key) && Int != int.MinValue ? DateTime.UnixEpoch.AddSeconds(Int) : DateTime.MinValue;
            set => Int = ToSeconds(value);
        }

        private static int ToSeconds(DateTime value)
        {
            var utc = value.Kind == DateTimeKind.Local ? value.ToUniversalTime() : value;
            return (int)Math.Clamp((utc - DateTime.UnixEpoch).TotalSeconds, int.MinValue, int.MaxValue);
        }
    }

    /// <summary>Eight flags in one number.</summary>
    public sealed class PrefBoolsArr(string key) : PrefVar(key, 0)
    {
        public bool this[int index]
        {
            get => (Int & Bit(index)) != 0;
            set => Int = value ? Int | Bit(index) : Int & ~Bit(index);
        }

        private static int Bit(int index) => index is >= 0 and < 8 ? 1 << index : throw new IndexOutOfRangeException("Index out of range.");
    }

    public sealed class PrefIntsArr(string key, int[]? ints = null) : PrefList<int>(key, ints)
    {
        public int[] IntsArr { get => Items; set => Items = value; }
        public void AddInt(int i) => Add(i);
    }

    public sealed class PrefLongsArr(string key, long[]? longs = null) : PrefList<long>(key, longs)
    {
        public long[] LongsArr { get => Items; set => Items = value; }
        public void AddLong(long i) => Add(i);
    }

    /// <summary>A list of numbers, stored as "1;2;3".</summary>
    public abstract class PrefList<T> : PrefVar where T : struct, ISpanParsable<T>
    {
        private const char Separator = ';';

        private protected PrefList(string key, T[]? absent) : base(key)
        {
            if (String.Length == 0) Items = absent ?? [];
        }

        protected T[] Items
        {
            get => String is { Length: > 0 } stored ? Array.ConvertAll(stored.Split(Separator), static part => T.Parse(part, CultureInfo.InvariantCulture)) : [];
            set => String = string.Join(Separator, value.Select(static item => Convert.ToString(item, CultureInfo.InvariantCulture)));
        }

        protected void Add(T item)
        {
            if (!Items.Contains(item)) Items = [.. Items, item];
        }
    }

    public sealed class PrefIntDictionary(string key, Dictionary<string, int>? dictionary = null) : PrefDictionary<int>(key, dictionary)
    {
        public Dictionary<string, int> IntDictionary { get => Dictionary; set => Dictionary = value; }

        protected override int ParseValue(string text) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : 0;
    }

    public sealed class PrefStringDictionary(string key, Dictionary<string, string>? dictionary = null) : PrefDictionary<string>(key, dictionary)
    {
        protected override string ParseValue(string text) => text;
    }

    /// <summary>A dictionary, stored as "key;value|key;value". Keys and values must not contain either separator.</summary>
    public abstract class PrefDictionary<TValue> : PrefVar
    {
        protected PrefDictionary(string key, Dictionary<string, TValue>? absent) : base(key)
        {
            if (!Preferences.Has(key)) Dictionary = absent ?? [];
        }

        /// <exception cref="ArgumentException">A key or value contains a separator.</exception>
        public Dictionary<string, TValue> Dictionary
        {
            get => String.Split('|', StringSplitOptions.RemoveEmptyEntries).Select(static entry => entry.Split(';')).ToDictionary(static entry => entry[0], entry => ParseValue(entry[1]));
            set
            {
                var entries = value.Select(static entry => (entry.Key, Value: Convert.ToString(entry.Value, CultureInfo.InvariantCulture) ?? "")).ToArray();
                if (Array.Find(entries, static entry => (entry.Key + entry.Value).AsSpan().ContainsAny(';', '|')) is { Key: not null } bad)
                    throw new ArgumentException($"\"{bad.Key}\": \"{bad.Value}\" must not contain \";\" or \"|\".", nameof(value));
                String = string.Join('|', entries.Select(static entry => $"{entry.Key};{entry.Value}"));
            }
        }

        public void AddKeyValuePair(string key, TValue value) => Dictionary = new(Dictionary) { [key] = value };

        protected abstract TValue ParseValue(string text);
    }
}
