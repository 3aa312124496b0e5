namespace Quillet.Bench;

/// <summary>A new folder for the data of a benchmark. Disposing this object deletes the folder.</summary>
internal sealed class TemporaryFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("quillet-bench-").FullName;

    public void Dispose() => Directory.Delete(Path, recursive: true);
}
