namespace Quillet.Bench;

/// <summary>A new folder for the data of a benchmark. It is deleted with its files when this is disposed.</summary>
internal sealed class TemporaryFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("quillet-bench-").FullName;

    public void Dispose() => Directory.Delete(Path, recursive: true);
}
