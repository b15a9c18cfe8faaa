namespace Q2Z.Util;

public static class DirectoryUtil
{
    /// <summary>Deletes the files whose names match, also those that may only be read. Folders inside are left alone.</summary>
    public static void ClearDirectory(string targetDir, string filter = "*")
    {
        foreach (var file in Directory.GetFiles(targetDir, filter))
        {
            File.SetAttributes(file, FileAttributes.Normal);
            File.Delete(file);
        }
    }
}
