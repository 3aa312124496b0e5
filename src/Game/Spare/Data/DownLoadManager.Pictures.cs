namespace Quillet.Game;

public sealed partial class DownLoadManager
{
    /// <summary>Downloads a picture and stores it in the cache. The caller must run the result as a coroutine.</summary>
    public IEnumerator<Wait> GetTexture(string url, Action<Picture>? onLoaded, bool useCached) => XUtils.LoadPicture(url, onLoaded, useCached);
}
