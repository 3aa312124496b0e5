/*
 * Checks that files are replaced as a whole, in the order of the writes, and that unsuitable file
 * names are refused. Each test works in its own temporary folder, which is deleted at its end.
 */
namespace Quillet.Tests;

public sealed class SafeFileTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("quillet-files-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void TheLatestWriteWins()
    {
        var path = Path.Combine(folder, "new", "file");
        for (var round = 0; round < 20; round++)
        {
            // The long text keeps the writer busy while ten short ones follow. Neither it nor an
            // earlier short text may end up in the file.
            SafeFile.WriteAsync(path, new string('x', 3_000_000));
            for (var i = 0; i < 10; i++) SafeFile.WriteAsync(path, $"{round} {i}");
            if (round % 2 == 0) SafeFile.Write(path, $"{round} 9");
            else SafeFile.WaitForWrites();
            Assert.Equal($"{round} 9", File.ReadAllText(path));
        }
        // No temporary file may remain beside the target.
        Assert.Single(Directory.GetFiles(Path.GetDirectoryName(path)!));
    }

    [Fact]
    public void AFailedWriteThrowsAndLeavesNoFile()
    {
        var path = Path.Combine(folder, "taken");
        // A folder that isn't empty can't be replaced by a file, so the write has to fail.
        Directory.CreateDirectory(Path.Combine(path, "by a folder"));
        Assert.ThrowsAny<SystemException>(() => SafeFile.Write(path, "text"));
        Assert.Empty(Directory.GetFiles(folder));
    }

    [Theory]
    [InlineData("photo 12.jpg", true)]
    [InlineData(".hidden", true)]
    [InlineData("a..b", true)]
    [InlineData("", false)]
    [InlineData(null, false)]
    [InlineData(".", false)]
    [InlineData("..", false)]
    [InlineData("../store", false)]
    [InlineData("..\\store", false)]
    [InlineData("/etc/passwd", false)]
    [InlineData("c:file", false)]
    [InlineData("a\0b", false)]
    public void NamesWithFoldersAreNotSafe(string? name, bool isSafe) => Assert.Equal(isSafe, SafeFile.IsSafeFileName(name));
}
