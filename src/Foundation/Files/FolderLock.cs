namespace Quill.Common;

/// <summary>Holds a folder for one process: a second one would write over what the first has saved.</summary>
public sealed class FolderLock : IDisposable
{
    private const string FileName = "lock";
    private const int WindowsShared = unchecked((int)0x80070020);
    private static readonly ILog logger = LogManager.GetLogger(typeof(FolderLock));
    private readonly FileStream? file;

    public FolderLock(string folder)
    {
        try
        {
            SafeFile.MakeFolder(folder);
            file = new FileStream(Path.Combine(folder, FileName), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException e) when (IsShared(e))
        {
            IsHeldElsewhere = true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Where nothing can be written, nothing can be written over.
            logger.Warn("The folder of the game cannot be locked.", e);
        }
    }

    /// <summary>Another process was here first.</summary>
    public bool IsHeldElsewhere { get; }

    /// <summary>The system lets go by itself when the process ends in any other way.</summary>
    public void Dispose() => file?.Dispose();

    // "Would block" has a number of its own on each system.
    private static bool IsShared(IOException e) =>
        e.HResult == (OperatingSystem.IsWindows() ? WindowsShared : OperatingSystem.IsMacOS() ? 35 : 11);
}
