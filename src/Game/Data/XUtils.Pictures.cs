namespace Quillet.Game;

public static partial class XUtils
{
    /// <summary>Where a download from the address is kept; none when the address doesn't end in a file name.</summary>
    public static string? GetLocalPath(string url)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out var address)) return null;
        var name = Uri.UnescapeDataString(address.Segments.LastOrDefault(""));
        return SafeFile.IsBareName(name) ? UPlayerPrefs.savepath + name : null;
    }

    /// <summary>
    /// Brings a picture from the web, or the copy that an earlier download left: in any case when there is no answer, and
    /// at once with <paramref name="useCached"/>.
    /// </summary>
    public static IEnumerator<Wait> LoadPicture(string url, Action<Picture>? callback, bool useCached)
    {
        if (GetLocalPath(url) is not { } path) yield break;
        if (!useCached || !File.Exists(path))
        {
            var request = Stage.Web.Send(new Request(url) { SaveTo = path });
            yield return Wait.Until(() => request.Done);
        }
        if (File.Exists(path)) callback?.Invoke(Pictures.FromFile(path));
    }
}
