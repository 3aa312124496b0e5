namespace Quillet.Game;

public sealed class UserTrackManager : Component
{
    public void StartTrack() { }
}
