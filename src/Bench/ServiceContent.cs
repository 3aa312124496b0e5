namespace Quillet.Bench;

internal static class ServiceContent
{
    /// <summary>The folder with the files of the service, in the repository to which this program belongs.</summary>
    public static string Folder { get; } = Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../../../../content/service"));
}
