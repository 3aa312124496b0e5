using Quillet.Service;

namespace Quillet.Game;

/// <summary>Signs the player in and out.</summary>
public static class FBLogin
{
    private static ISocialPlatform Platform => AppFacade.Instance.GetFaceBookManager.Platform;

    /// <summary>Whether scores can be published, which only requires that the player is signed in.</summary>
    public static bool HavePublishActions => Platform.IsLoggedIn;

    public static void PromptForLogin(SignInRequest request, Action<bool>? callback) => Platform.LogIn(request, () =>
    {
        KeelLog.Log.Info(Platform.IsLoggedIn ? "Logged in" : "Not Logged In");
        callback?.Invoke(Platform.IsLoggedIn);
    });

    /// <summary>Signs the player out and removes the friends from this computer. The service keeps them.</summary>
    public static void FBLogout()
    {
        Platform.LogOut();
        AppFacade.Instance.GetFaceBookManager.InvitableFriends = null;
        Data.FireBaseData.listFriend = [];
        Data.FireBaseData.FakeFriends = [];
        AppFacade.Instance.GetFaceBookManager.TriggerOnFriendSuccess();
    }
}
