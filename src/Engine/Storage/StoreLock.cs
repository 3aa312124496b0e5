namespace Quillet.Engine;

/// <summary>
/// Keeps other processes from using the same data. It holds a file open that no other process can open at the same time. The system unlocks the file
/// even if the game is killed. The file is empty until the database was created. If the database is missing later, this shows whether the player is
/// new or the data was lost.
/// </summary>
internal sealed class StoreLock : IDisposable
{
    private readonly FileStream file;

    /// <exception cref="StoreException">The folder isn't accessible, or another process uses it.</exception>
    public StoreLock(string folder)
    {
        // The error codes that mean that another process has locked the file.
        const int LockedOnWindows = unchecked((int)0x80070020);
        const int LockedOnLinux = 11;
        const int LockedOnMac = 35;
        try
        {
            Directory.CreateDirectory(folder);
            file = new FileStream(Path.Combine(folder, "store.lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None, bufferSize: 0);
        }
        catch (IOException error) when (error.HResult is LockedOnWindows or LockedOnLinux or LockedOnMac)
        {
            throw new StoreInUseException($"The game is already running with the data in {folder}");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw StoreException.FromAccessError(folder, error);
        }
    }

    /// <summary>Whether a database was created in the folder, and not moved away since.</summary>
    public bool HasDatabase => file.Length > 0;

    public void MarkDatabaseCreated()
    {
        if (!HasDatabase) file.WriteByte(StoreDatabase.SchemaVersion);
    }

    public void MarkDatabaseMoved() => file.SetLength(0);

    public void Dispose() => file.Dispose();
}
