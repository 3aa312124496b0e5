namespace Quillet.Game;

/// <summary>Receives an event when the player's friends have been loaded.</summary>
public interface IFBListener
{
    void OnFBFriendGetSuccess();
}
