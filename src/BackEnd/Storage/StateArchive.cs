using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Remote.Serializer;

namespace QVX.BackEnd;

/// <summary>
/// Loads and saves files without ever losing one: the version before the last save is kept as "….last", and files that cannot
/// be read are set aside.
/// </summary>
/// <param name="format">The newest format that this version of the game knows, and the only one that it writes.</param>
internal sealed class StateArchive(IStateFiles files, TimeProvider time, int format = StateArchive.CurrentFormat)
{
    public const int CurrentFormat = 2;

    private const int FirstNumbered = 2;
    private const string BackupSuffix = ".last";

    private readonly ConcurrentQueue<Notice> _notices = [];

    public IReadOnlyCollection<Notice> Notices => _notices;

    /// <summary>The BSON header of the checksum member, which has 32 bytes.</summary>
    private static ReadOnlySpan<byte> ChecksumMember => "\u0005Checksum\0 \0\0\0\0"u8;

    /// <summary>Loads a file; null when there is none, or none that can be read.</summary>
    public T? Load<T>(string name) where T : class, IStoredFile => Load<T, T>(name, static stored => stored);

    /// <summary>Loads and opens a file; null when there is none, or none that can be read.</summary>
    /// <param name="open">Converts the contents to the result. If it throws, the version before is tried.</param>
    /// <exception cref="InvalidDataException">A file exists but cannot be opened. With null, a new game would start and overwrite it.</exception>
    public TResult? Load<T, TResult>(string name, Func<T, TResult> open) where T : class, IStoredFile where TResult : class
    {
        RestoreNewer(name);

        var unreadable = new List<string>();
        Exception? error = null;
        foreach (var candidate in new[] { name, name + BackupSuffix })
        {
            if (Read(candidate, ref error) is not { } content) continue;
            if (TryDecode<T>(name, candidate, content) is { } stored)
            {
                if (stored.Format > format)
                {
                    SetDamagedAside(name, unreadable, null);
                    SetNewerAside(name, candidate, stored.Format.Value);
                    return null;
                }
                try
                {
                    var result = open(stored);
                    SetDamagedAside(name, unreadable, candidate);
                    return result;
                }
                catch (Exception e)
                {
                    Log.Error($"{candidate} cannot be opened: {e}");
                    error ??= e;
                }
            }
            unreadable.Add(candidate);
        }
        if (error is not null) throw new InvalidDataException($"The saved game {name} cannot be opened and was left unchanged: {error.Message}", error);
        SetDamagedAside(name, unreadable, null);
        return null;
    }

    /// <summary>Whether the file or its backup exists, even if it cannot be read at the moment.</summary>
    public bool Has(string name)
    {
        Exception? refusal = null;
        return new[] { name, name + BackupSuffix }.Any(candidate => Read(candidate, ref refusal) is { Length: > 0 }) || refusal is not null;
    }

    public void Save(string name, IStoredFile stored)
    {
        stored.Format = format;
        files.Rename(name, name + BackupSuffix);
        files.Write(name, Seal(DataSerializer.Instance.SerializeAsArray(stored)));
    }

    /// <summary>Appends a checksum as the last member of the document, and encodes it as text. Readers that do not know the member skip it.</summary>
    private static byte[] Seal(byte[] document)
    {
        byte[] content = [.. document.AsSpan(..^1), .. ChecksumMember];
        BinaryPrimitives.WriteInt32LittleEndian(content, content.Length + SHA256.HashSizeInBytes + 1);
        return Encoding.ASCII.GetBytes(Convert.ToBase64String([.. content, .. SHA256.HashData(content), 0]));
    }

    /// <summary>Decodes a document and verifies its checksum. In older files, the checksum follows the document; the oldest have none.</summary>
    private static ReadOnlyMemory<byte> Unseal(byte[] content)
    {
        var bytes = Convert.FromBase64String(Encoding.ASCII.GetString(content));
        if (bytes.Length <= sizeof(int) + SHA256.HashSizeInBytes) throw new InvalidDataException("the file is too short");
        var length = BinaryPrimitives.ReadInt32LittleEndian(bytes);
        var isWhole = length == bytes.Length;
        if (!isWhole && length != bytes.Length - SHA256.HashSizeInBytes) throw new InvalidDataException("the file is cut off, or its length field is wrong");

        var end = isWhole ? length - 1 : bytes.Length; // the last byte of a document is its terminator
        var start = end - SHA256.HashSizeInBytes;
        var hasChecksum = !isWhole || bytes.AsSpan(..start).EndsWith(ChecksumMember);
        if (hasChecksum && !SHA256.HashData(bytes.AsSpan(..start)).AsSpan().SequenceEqual(bytes.AsSpan(start..end))) throw new InvalidDataException("the checksum is wrong");
        return bytes.AsMemory(..length);
    }

    /// <summary>Returns null when there is no such file, and an empty array when it cannot be read.</summary>
    public byte[]? Read(string name)
    {
        Exception? error = null;
        return Read(name, ref error);
    }

    /// <inheritdoc cref="Read(string)"/>
    /// <param name="error">Receives the first read error. It may be temporary, so the file must not be replaced.</param>
    private byte[]? Read(string name, ref Exception? error)
    {
        try
        {
            return files.Read(name);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{name} cannot be read from the disk: {e.Message}");
            error ??= e;
            return [];
        }
    }

    private static T? TryDecode<T>(string name, string candidate, byte[] content) where T : class, IStoredFile
    {
        try
        {
            var stored = DataSerializer.Instance.Deserialize<T>(new MemoryStream(Unseal(content).ToArray(), writable: false));
            return stored?.IsValid(name) == true ? stored : throw new InvalidDataException("the contents do not belong to this file");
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
        files.Rename(name + BackupSuffix, $"{aside}{BackupSuffix}");
        _notices.Enqueue(new Notice(NoticeKind.Newer, aside, null));
    }

    /// <summary>Restores a file that an older version of the game has set aside. The file written since then is kept as "….interim".</summary>
    private void RestoreNewer(string name)
    {
        for (var known = FirstNumbered; known <= format; known++)
        {
            var aside = $"{name}.newer-{known}";
            if (files.Read(aside) is null) continue;
            files.Rename(name, $"{name}.interim");
            files.Rename(aside, name);
            files.Rename($"{aside}{BackupSuffix}", name + BackupSuffix);
        }
    }
}
