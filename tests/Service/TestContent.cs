namespace Quillet.Tests.Service;

/// <summary>What a service reads in a test that counts on its numbers. Whoever changes the prices and hours that ship fails none.</summary>
internal static class TestContent
{
    /// <param name="text">Of the file with that name, which the test brings along.</param>
    /// <param name="shipped">What it needs besides, as it ships.</param>
    /// <returns>The folder for the service.</returns>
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
