namespace Quillet.Game;

public sealed class DataManager : Component
{
    public IEnumerator<Wait> Init()
    {
        yield break;
    }
}
