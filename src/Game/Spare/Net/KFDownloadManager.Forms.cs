namespace Quillet.Game;

// Downloads that need a form, as a group.
public sealed partial class KFDownloadManager
{
    /// <summary>Sends the same form to several addresses, and downloads the responses as a group. Returns the id of the group.</summary>
    public int PostBytes(
        IDownloadListener listener, IReadOnlyList<string> urls, IReadOnlyList<(string Name, string Value)> formFields, int timeoutSeconds,
        bool storesFile = true) =>
        AddGroup(listener, [.. urls.Select(static url => new MultiDownloadMeta(url, ""))], storesFile, timeoutSeconds, formFields);
}
