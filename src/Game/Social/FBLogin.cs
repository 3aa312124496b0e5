using Quillet.Service;

namespace Quillet.Game;

/// <summary>Signs the player in and out.</summary>
public static partial class FBLogin
{
    private static FaceBookManager Manager => AppFacade.Instance.GetFaceBookManager;
    private static ISocialPlatform Platform => Manager.Platform;

    public static void PromptForLogin(SignInRequest request, Action<bool>? callback) => Platform.LogIn(request, () =>
    {
        KeelLog.Log.Info(Platform.IsLoggedIn ? "Logged in" : "Not Logged In");
        callback?.Invoke(Platform.IsLoggedIn);
    });

    /// <summary>
    /// Hides the player's profile and friends on this computer. The service keeps them and isn't informed, so the game is still saved for the same player.
    /// </summary>
    public static void FBLogout()
    {
        Platform.LogOut();
        Manager.InvitableFriends = null;
        Data.FireBaseData.Friends = [];
        Data.FireBaseData.FakeFriends = [];
        Manager.TriggerOnFriendSuccess();
    }
}
