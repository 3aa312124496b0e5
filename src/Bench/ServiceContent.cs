namespace Quillet.Bench;

internal static class ServiceContent
{
    /// <summary>The folder in the repository that contains the files of the service.</summary>
    public static string Folder { get; } = Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../../../../content/service"));
}
