namespace Q2Z.Util;

public static class DirectoryUtil
{
    /// <summary>Deletes the matching files, including read-only ones. Subfolders are not changed.</summary>
    public static void ClearDirectory(string targetDir, string filter = "*")
    {
        foreach (var file in Directory.GetFiles(targetDir, filter))
        {
            File.SetAttributes(file, FileAttributes.Normal);
            File.Delete(file);
        }
    }
}
