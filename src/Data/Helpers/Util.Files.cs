using System.Security.Cryptography;
using System.Text;
using Knockabout.Engine;

namespace Knockabout.Data.Helpers;

public static partial class Util
{
    /// <summary>Empty, and a line in the log, where there is nothing to read.</summary>
    public static string ReadTextFromFile(string filePath)
    {
        try
        {
            return File.ReadAllText(filePath);
        }
        catch (Exception e) when (IsFileTrouble(e))
        {
            Log.Error("加载文件失败:" + filePath);
            return "";
        }
    }

    /// <summary>Other programs know by the mark at the start that the file is in UTF-8.</summary>
    public static bool WriteTextToFile(string text, string filePath)
    {
        if (filePath == "")
        {
            Log.Error("路经不合法:" + filePath);
            return false;
        }
        return SaveFile([.. Encoding.UTF8.Preamble, .. Encoding.UTF8.GetBytes(text)], filePath);
    }

    /// <summary>Writes aside and renames, so that a crash leaves the old file whole.</summary>
    public static bool SaveFile(byte[] bytes, string filePath)
    {
        try
        {
            CheckFilePath(filePath);
            File.WriteAllBytes(filePath + ".new", bytes);
            File.Move(filePath + ".new", filePath, overwrite: true);
            return true;
        }
        catch (Exception e) when (IsFileTrouble(e))
        {
            return false;
        }
    }

    public static bool ReadFileToBytes(string filePath, out byte[] output)
    {
        output = [];
        try
        {
            output = File.ReadAllBytes(filePath);
            return true;
        }
        catch (Exception e) when (IsFileTrouble(e))
        {
            return false;
        }
    }

    /// <summary>Makes the folder of a file.</summary>
    public static void CheckFilePath(string filePath)
    {
        if (Path.GetDirectoryName(filePath) is { Length: > 0 } folder) Directory.CreateDirectory(folder);
    }

    /// <summary>Does nothing without such a file.</summary>
    public static void Rename(string filePath, string newFilePath)
    {
        if (filePath == newFilePath || newFilePath == "" || !File.Exists(filePath)) return;
        CheckFilePath(newFilePath);
        File.Move(filePath, newFilePath, overwrite: true);
    }

    /// <summary>Of all that is left of the stream, by which packs are compared.</summary>
    public static string GetFileMd5Hash(Stream file) => Convert.ToHexStringLower(MD5.HashData(file));

    static bool IsFileTrouble(Exception e) => e is IOException or UnauthorizedAccessException or ArgumentException;
}
