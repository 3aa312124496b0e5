namespace Quillet.Game;

public sealed class FireBaseManager : Component
{
    public void UploadScore(string data) { }
}
