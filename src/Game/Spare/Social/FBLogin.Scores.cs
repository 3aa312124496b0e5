namespace Quillet.Game;

// The permission to publish scores.
public static partial class FBLogin
{
    /// <summary>Whether the player can publish scores. This only requires that they are signed in.</summary>
    public static bool HavePublishActions => Platform.IsLoggedIn;
}
