using Quillet.Service;

namespace Quillet.Game;

/// <summary>Logs the player in and out.</summary>
public static class FBLogin
{
    private static ISocialPlatform Platform => AppFacade.Instance.GetFaceBookManager.Platform;

    /// <summary>Who is logged in may publish too.</summary>
    public static bool HavePublishActions => Platform.IsLoggedIn;

    public static void PromptForLogin(SignInRequest who, Action<bool>? callback) => Platform.LogIn(who, () =>
    {
        KeelLog.Log.Info(Platform.IsLoggedIn ? "Logged in" : "Not Logged In");
        callback?.Invoke(Platform.IsLoggedIn);
    });

    /// <summary>Friends are forgotten here, and stay friends.</summary>
    public static void FBLogout()
    {
        Platform.LogOut();
        AppFacade.Instance.GetFaceBookManager.InvitableFriends = null;
        (Data.FireBaseData.listFriend, Data.FireBaseData.FakeFriends) = ([], []);
        AppFacade.Instance.GetFaceBookManager.TriggerOnFriendSuccess();
    }
}
