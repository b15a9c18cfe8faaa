namespace QVX.Files.Tests;

public sealed class DataFolderTests : IDisposable
{
    private readonly DataFolder _folder = new(Directory.CreateTempSubdirectory().FullName);

    public void Dispose() => Directory.Delete(_folder.Path, recursive: true);

    [Theory]
    [InlineData("")]
    [InlineData("../preferences.json")]
    [InlineData("a/b")]
    [InlineData("a\\b")]
    [InlineData(".hidden")]
    [InlineData("..")]
    [InlineData("C:file")]
    [InlineData("nul\0l")]
    public void NamesThatCouldReachOtherFilesAreRefused(string name) =>
        Assert.Throws<ArgumentException>(() => _folder.Write(name, "x"u8));

    [Fact]
    public void AFileIsReplacedAsAWhole()
    {
        _folder.Write("state", "a long first version"u8);
        _folder.Write("state", "second"u8);

        Assert.Equal("second"u8, _folder.Read("state")!);
        Assert.Equal(["state"], _folder.Names);
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(_folder.PathOf("state")));
    }

    [Fact]
    public void OnlyOneProgramCanUseTheFolderAndItRemovesWhatCrashedOnesLeft()
    {
        var inside = _folder.GetSubfolder("players");
        File.WriteAllText(Path.Combine(inside.Path, "state.0123.new"), "half");
        using (DataLock.TryAcquire(_folder))
        {
            Assert.Empty(Directory.EnumerateFiles(inside.Path));
            Assert.Null(DataLock.TryAcquire(_folder));
        }
        using var next = DataLock.TryAcquire(_folder);
        Assert.NotNull(next);
    }

    [Fact]
    public void AFolderRestoredFromABackupBecomesWritable()
    {
        var players = _folder.GetSubfolder("players");
        File.WriteAllText(players.PathOf("state"), "");
        string[] all = [players.PathOf("state"), players.Path, _folder.Path];
        foreach (var path in all) File.SetAttributes(path, FileAttributes.ReadOnly);
        _folder.MakeWritable();
        Assert.All(all, static path => Assert.False(File.GetAttributes(path).HasFlag(FileAttributes.ReadOnly)));
    }

    [Fact]
    public async Task FilesOfARunningProgramMayVanishWhileTheFolderIsMadeWritable()
    {
        using var end = new CancellationTokenSource();
        var program = Task.Run(() =>
        {
            while (!end.IsCancellationRequested)
            {
                File.WriteAllText(_folder.PathOf("draft"), "");
                _folder.Delete("draft");
            }
        });
        for (var i = 0; i < 2000; i++) _folder.MakeWritable();
        await end.CancelAsync();
        await program;
    }

    [Fact]
    public void AFailedWriteKeepsTheOldFileAndLeavesNoTemporaryOne()
    {
        Directory.CreateDirectory(_folder.PathOf("taken")); // a folder cannot be replaced by a file
        Assert.ThrowsAny<SystemException>(() => _folder.Write("taken", "x"u8));

        Assert.Empty(Directory.EnumerateFiles(_folder.Path));
        Assert.Null(_folder.Read("absent"));
        _folder.Delete("absent");
    }
}
