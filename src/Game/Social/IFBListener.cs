namespace Quillet.Game;

/// <summary>Is told when it is known where the player's friends stand, from any thread.</summary>
public interface IFBListener
{
    void OnFBFriendGetSuccess();
    void OnFBFriendGetFailer();
}
