using System.Collections.Concurrent;
using System.Globalization;
using System.Text;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Logger;
using QVX.Cloud.Shared.Remote.Serializer;

namespace QVX.BackEnd;

/// <summary>
/// Reads and writes whole files and never loses one: the file before the last write stays as "….last", and what cannot be
/// read is set aside.
/// </summary>
/// <param name="format">The newest that this game knows; it writes no other.</param>
internal sealed class StateArchive(IStateFiles files, TimeProvider time, int format = StateArchive.CurrentFormat)
{
    public const int CurrentFormat = 2;

    private const int FirstNumbered = 2;
    private const string Last = ".last";

    private readonly ConcurrentQueue<Notice> _notices = [];

    public IReadOnlyCollection<Notice> Notices => _notices;

    /// <summary>Null when there is no file, or none that can be read.</summary>
    public T? Load<T>(string name) where T : class, IStoredFile
    {
        TakeBack(name);

        string? damaged = null;
        foreach (var candidate in new[] { name, name + Last })
        {
            if (files.Read(candidate) is not { Length: > 0 } content) continue;
            if (TryDecode<T>(candidate, content) is { } stored)
            {
                if (stored.Format > format) return SetNewerAside<T>(name, candidate, stored.Format.Value);
                if (damaged is not null) _notices.Enqueue(new Notice(NoticeKind.Damaged, damaged, candidate));
                return stored;
            }
            damaged = $"{name}.damaged-{time.GetUtcNow().ToString("yyyyMMdd-HHmmss", CultureInfo.InvariantCulture)}{(candidate == name ? "" : "-last")}";
            files.Rename(candidate, damaged);
        }
        if (damaged is not null) _notices.Enqueue(new Notice(NoticeKind.Damaged, damaged, null));
        return null;
    }

    public void Save(string name, IStoredFile stored)
    {
        stored.Format = format;
        var content = Encoding.ASCII.GetBytes(DataSerializer.Instance.SerializeAsString(stored));
        files.Rename(name, name + Last);
        files.Write(name, content);
    }

    private static T? TryDecode<T>(string name, byte[] content) where T : class, IStoredFile
    {
        try
        {
            return DataSerializer.Instance.DeserializeFromString<T>(Encoding.ASCII.GetString(content)) is { IsWhole: true } stored ? stored : null;
        }
        catch (Exception e)
        {
            Log.Error($"{name} cannot be read: {e.Message}");
            return null;
        }
    }

    private T? SetNewerAside<T>(string name, string candidate, int newer) where T : class
    {
        var aside = $"{name}.newer-{newer}";
        files.Rename(candidate, aside);
        files.Rename(name + Last, $"{aside}{Last}");
        _notices.Enqueue(new Notice(NoticeKind.Newer, aside, null));
        return null;
    }

    /// <summary>A file that an older game has set aside returns, and what was played meanwhile makes room.</summary>
    private void TakeBack(string name)
    {
        for (var known = FirstNumbered; known <= format; known++)
        {
            var aside = $"{name}.newer-{known}";
            if (files.Read(aside) is null) continue;
            files.Rename(name, $"{name}.interim");
            files.Rename(aside, name);
            files.Rename($"{aside}{Last}", name + Last);
        }
    }
}
