namespace Quillet.Game;

public sealed class ResourceManager : Component
{
    public void Initialize() { }
    public void Release() { }

    public T? LoadLocalAsset<T>(string abname, string assetname) where T : class => null;
}
