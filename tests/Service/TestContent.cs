namespace Quillet.Tests.Service;

/// <summary>Creates content for tests that depend on certain numbers, so that changes to the shipped prices and times don't break them.</summary>
internal static class TestContent
{
    /// <param name="name">The name of a file in content/service that the test defines.</param>
    /// <param name="text">The text of that file.</param>
    /// <param name="shipped">More files, which are copied from the shipped content.</param>
    /// <returns>The content folder for the service.</returns>
    public static string Create(string folder, string name, string text, params string[] shipped)
    {
        var content = Path.Combine(folder, "content");
        foreach (var file in shipped)
        {
            var copy = Path.Combine(content, file);
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(Path.Combine(Content.ContentTests.Root, "content", file), copy);
        }
        var service = Directory.CreateDirectory(Path.Combine(content, "service")).FullName;
        File.WriteAllText(Path.Combine(service, name), text);
        return service;
    }
}
