using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using QVX.Cloud.Shared.Extensions;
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

    /// <summary>How BSON begins a member with 32 bytes.</summary>
    private static ReadOnlySpan<byte> ChecksumMember => "\u0005Checksum\0 \0\0\0\0"u8;

    /// <summary>Null when there is no file, or none that can be read.</summary>
    public T? Load<T>(string name) where T : class, IStoredFile => Load<T, T>(name, static stored => stored);

    /// <summary>Null when there is no file, or none that can be read.</summary>
    /// <param name="open">Makes of the file what is played with; when it fails, the last good one is tried.</param>
    /// <exception cref="InvalidDataException">There is something, but this game cannot open it. It stays as it is: who begins anew would overwrite it.</exception>
    public TResult? Load<T, TResult>(string name, Func<T, TResult> open) where T : class, IStoredFile where TResult : class
    {
        TakeBack(name);

        var useless = new List<string>();
        Exception? misfit = null;
        foreach (var candidate in new[] { name, name + Last })
        {
            if (Read(candidate, ref misfit) is not { } content) continue;
            if (TryDecode<T>(name, candidate, content) is { } stored)
            {
                if (stored.Format > format)
                {
                    SetDamagedAside(name, useless, null);
                    SetNewerAside(name, candidate, stored.Format.Value);
                    return null;
                }
                try
                {
                    var result = open(stored);
                    SetDamagedAside(name, useless, candidate);
                    return result;
                }
                catch (Exception e)
                {
                    Log.Error($"{candidate} cannot be opened: {e}");
                    misfit ??= e;
                }
            }
            useless.Add(candidate);
        }
        if (misfit is not null) throw new InvalidDataException($"The saved game {name} cannot be opened. It was left as it is. ({misfit.Message})", misfit);
        SetDamagedAside(name, useless, null);
        return null;
    }

    /// <summary>Whether there is a file or a copy of it, also while the disk does not give it out.</summary>
    public bool Has(string name)
    {
        Exception? refusal = null;
        return new[] { name, name + Last }.Any(candidate => Read(candidate, ref refusal) is { Length: > 0 }) || refusal is not null;
    }

    public void Save(string name, IStoredFile stored)
    {
        stored.Format = format;
        files.Rename(name, name + Last);
        files.Write(name, Seal(DataSerializer.Instance.SerializeAsArray(stored)));
    }

    /// <summary>The checksum is the last member of the document, of all that stands before it. Readers that do not know of it skip it.</summary>
    private static byte[] Seal(byte[] document)
    {
        byte[] content = [.. document.AsSpan(..^1), .. ChecksumMember];
        BinaryPrimitives.WriteInt32LittleEndian(content, content.Length + SHA256.HashSizeInBytes + 1);
        return Encoding.ASCII.GetBytes(Convert.ToBase64String([.. content, .. SHA256.HashData(content), 0]));
    }

    /// <summary>In older files the checksum stands behind the document; the oldest have none.</summary>
    private static ReadOnlyMemory<byte> Unseal(byte[] content)
    {
        var bytes = Convert.FromBase64String(Encoding.ASCII.GetString(content));
        if (bytes.Length <= sizeof(int) + SHA256.HashSizeInBytes) throw new InvalidDataException("It is too short.");
        var length = BinaryPrimitives.ReadInt32LittleEndian(bytes);
        var isWhole = length == bytes.Length;
        if (!isWhole && length != bytes.Length - SHA256.HashSizeInBytes) throw new InvalidDataException("It has another length than it says.");

        var end = isWhole ? length - 1 : bytes.Length; // a document's last byte only closes it
        var start = end - SHA256.HashSizeInBytes;
        var hasChecksum = !isWhole || bytes.AsSpan(..start).EndsWith(ChecksumMember);
        if (hasChecksum && !SHA256.HashData(bytes.AsSpan(..start)).AsSpan().SequenceEqual(bytes.AsSpan(start..end))) throw new InvalidDataException("Its checksum is wrong.");
        return bytes.AsMemory(..length);
    }

    /// <summary>Null when there is no such file. What the disk refuses to give out is as good as empty.</summary>
    public byte[]? Read(string name)
    {
        Exception? misfit = null;
        return Read(name, ref misfit);
    }

    /// <inheritdoc cref="Read(string)"/>
    /// <param name="misfit">Why it was refused: somebody may still mend that.</param>
    private byte[]? Read(string name, ref Exception? misfit)
    {
        try
        {
            return files.Read(name);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The disk does not give out {name}: {e.Message}");
            misfit ??= e;
            return [];
        }
    }

    private static T? TryDecode<T>(string name, string candidate, byte[] content) where T : class, IStoredFile
    {
        try
        {
            var stored = DataSerializer.Instance.Deserialize<T>(new MemoryStream(Unseal(content).ToArray(), writable: false));
            return stored?.IsWhole(name) == true ? stored : throw new InvalidDataException("It does not hold what belongs there.");
        }
        catch (Exception e)
        {
            Log.Error($"{candidate} cannot be read: {e.Message}");
            return null;
        }
    }

    private void SetDamagedAside(string name, List<string> damaged, string? usedFile)
    {
        foreach (var candidate in damaged)
        {
            var aside = $"{name}.damaged-{time.GetUtcNow().ToString("yyyyMMdd-HHmmss", CultureInfo.InvariantCulture)}{(candidate == name ? "" : "-last")}";
            files.Rename(candidate, aside);
            if (candidate == damaged[0]) _notices.Enqueue(new Notice(NoticeKind.Damaged, aside, usedFile));
        }
    }

    private void SetNewerAside(string name, string candidate, int newer)
    {
        var aside = $"{name}.newer-{newer}";
        files.Rename(candidate, aside);
        files.Rename(name + Last, $"{aside}{Last}");
        _notices.Enqueue(new Notice(NoticeKind.Newer, aside, null));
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
