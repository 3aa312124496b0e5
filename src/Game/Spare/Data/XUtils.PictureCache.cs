namespace Quillet.Game;

// Downloads pictures for later use.
public static partial class XUtils
{
    /// <summary>Downloads a picture into the cache. The caller must run the result as a coroutine.</summary>
    /// <param name="onCompleted">Called with whether the download succeeded.</param>
    public static IEnumerator<Wait> CachePicture(string url, Action<bool>? onCompleted)
    {
        var request = Stage.Web.Send(new Request(url) { SaveTo = GetLocalPath(url) });
        yield return Wait.For(request);
        onCompleted?.Invoke(request.Succeeded);
    }
}
