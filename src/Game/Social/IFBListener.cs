namespace Quillet.Game;

/// <summary>Receives an event when the player's friends have been loaded or have changed. The inbox uses <see cref="GlobalEvents.InboxChanged"/>.</summary>
public interface IFBListener
{
    void OnFBFriendGetSuccess();
}
